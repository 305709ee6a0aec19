import { Sparkles, UserRound } from 'lucide-react';
import { traducir } from '../../i18n';
import { EstadoVacio } from '../../ui/kit';
import { useAtlasActions, useAtlasHost } from '../contexts';
import { IconBadge } from '../pieces/IconBadge';
import styles from './AtlasEmptyState.module.css';

export function AtlasEmptyState() {
  const { canWrite } = useAtlasHost();
  const { onOrdenar } = useAtlasActions();
  return (
    <div className={styles.nothing}>
      <EstadoVacio
        icon={<UserRound size={32} strokeWidth={1.5} />}
        title={traducir('Seleccioná una etiqueta')}
        subtitle={traducir(
          'Elegí una etiqueta de la lista para ver sus detalles, relaciones y menciones.',
        )}
      />
      {canWrite && (
        <button type="button" className={styles.order} onClick={onOrdenar}>
          <IconBadge Icono={Sparkles} color="var(--purple)" size={34} icono={17} />
          <span>
            <b>{traducir('Optimizar el Atlas')}</b>
            {traducir(
              'Revisa las entidades sin confirmar y propone en tanda qué fusionar, separar, confirmar o borrar. Revisás cada cambio antes de aplicarlo.',
            )}
          </span>
        </button>
      )}
    </div>
  );
}
