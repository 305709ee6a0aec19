import { sendWindowEvent } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import { Button } from '../../../ui/Button';
import { CarruselDelRecap } from './Media';
import { LINEA_DE_EJEMPLO } from './pasos';
import styles from './TarjetaDelPaso.module.css';

export type Ejemplo = 'pendiente' | 'escribiendo' | 'escrito';

interface ExtraProps {
  paso: string;
  ejemplo: Ejemplo;
  onEscribir?: () => void;
  onVisto: () => void;
}

/** What single steps offer beyond their words. */
export function Extra({ paso, ejemplo, onEscribir, onVisto }: ExtraProps) {
  switch (paso) {
    case 'daily':
      return (
        <div>
          <p className={styles.example}>{LINEA_DE_EJEMPLO}</p>
          {onEscribir && ejemplo !== 'escrito' && (
            <Button size="sm" disabled={ejemplo === 'escribiendo'} onClick={onEscribir}>
              {ejemplo === 'escribiendo' ? traducir('Escribiendo…') : traducir('Completalo por mí')}
            </Button>
          )}
        </div>
      );
    case 'recap':
      return <CarruselDelRecap onUltimo={onVisto} />;
    case 'reports':
      return (
        <div>
          <Button
            size="sm"
            onClick={() => sendWindowEvent('qv:open-workspace-settings', { tab: 'momentum' })}
          >
            {traducir('Programar digests diarios →')}
          </Button>
        </div>
      );
    default:
      return null;
  }
}
