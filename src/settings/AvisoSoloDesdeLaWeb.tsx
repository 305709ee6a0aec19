import { Monitor } from 'lucide-react';
import { traducir } from '../i18n';
import styles from './Settings.module.css';

/** In the phone's application: accounts of other services are connected from a computer. */
export function AvisoSoloDesdeLaWeb({ que = traducir('Esto se configura desde la web') }) {
  return (
    <div className={styles.status}>
      <Monitor size={22} aria-hidden="true" />
      <div>
        <strong>{que}</strong>
        <p>
          {traducir(
            'Entrá a {{lugar}} desde una computadora para conectarlo. Una vez conectado funciona acá igual.',
            { lugar: window.location.host },
          )}
        </p>
      </div>
    </div>
  );
}
