/*
 * Fills the detail side when no entity is selected. If the open one has disappeared, it says
 * whether it was merged or deleted, judged by whether its name still leads to an entity; otherwise
 * it invites to pick one.
 */
import { Sparkles, UserRound } from 'lucide-react';
import { findEntity } from '../../entities/findEntity';
import { traducir } from '../../i18n';
import { PalabrasSinLugar } from '../../items/PalabrasSinLugar';
import { EstadoVacio } from '../../ui/kit';
import { useAtlasActions, useAtlasData, useAtlasHost, useAtlasPlace } from '../contexts';
import { textoDeDescripcion } from '../entity/textoDeDescripcion';
import { IconBadge } from '../pieces/IconBadge';
import styles from './AtlasEmptyState.module.css';

export function AtlasEmptyState() {
  const { workspaceId, canWrite } = useAtlasHost();
  const { onOrdenar, onSelectEntity } = useAtlasActions();
  const { allEntities } = useAtlasData();
  const { gone } = useAtlasPlace();
  // `gone` is set by usePlace once a fresh list lacks an entity that it had before. While the list
  // isn't fresh it stays null, and the plain invitation below is shown.
  if (gone) {
    const { canonical_name: n } = gone;
    // Whoever took it in is called so, too.
    const now = findEntity(allEntities, { nombre: n });
    // `now` decides title, subtitle and action together: found, it names the survivor and offers
    // to open it; not found, it points to the trash and has no button.
    return (
      <div className={styles.nothing} role="status">
        <EstadoVacio
          icon={<UserRound size={32} strokeWidth={1.5} />}
          title={
            now
              ? traducir('Alguien fusionó «{{n}}» con «{{otra}}»', { n, otra: now.canonical_name })
              : traducir('Alguien eliminó «{{n}}»', { n })
          }
          subtitle={now ? '' : traducir('Está en la papelera del Atlas.')}
          action={
            now && {
              label: traducir('Abrir «{{n}}»', { n: now.canonical_name }),
              // Selecting the survivor replaces the lost id, which clears `gone` and brings up the
              // survivor's page.
              onClick: () => onSelectEntity(now),
            }
          }
        />
        <PalabrasSinLugar textos={textoDeDescripcion(workspaceId, gone.id)} />
      </div>
    );
  }
  // The offer to tidy up is for those who can write, because it leads to changes in the entities.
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
