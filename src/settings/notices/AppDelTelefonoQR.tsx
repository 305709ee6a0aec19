import { traducir } from '../../i18n';
import { DOWNLOADS_PAGE_URL, HAY_APPS } from '../../platform/deployment';
import { IS_NATIVE } from '../../platform/detect';
import { TarjetaQR } from '../../ui/TarjetaQR';
import styles from './AjustesDeAvisos.module.css';

/** Brings the phone's application to whoever doesn't use it already. */
export function AppDelTelefonoQR() {
  if (IS_NATIVE || !HAY_APPS) return null;
  const { href, host, pathname } = new URL(DOWNLOADS_PAGE_URL, window.location.href);
  return (
    <div className={styles.phone}>
      <TarjetaQR url={href} size={72} alt={traducir('Código QR para descargar la app')} />
      <div>
        <h4>{traducir('Llevate Quorvanelle al teléfono')}</h4>
        <p>
          {traducir(
            'Con la app instalada vas a estar mucho mejor notificado. Escaneá el código o entrá a',
          )}{' '}
          <a href={href} target="_blank" rel="noreferrer">
            {host + pathname.replace(/\/$/, '')}
          </a>
        </p>
      </div>
    </div>
  );
}
