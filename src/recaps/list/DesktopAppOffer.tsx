import { Download } from 'lucide-react';
import { useDownloads } from '../../backend/downloads/useDownloads';
import { traducir } from '../../i18n';
import { DOWNLOADS_PAGE_URL, HAY_APPS } from '../../platform/deployment';
import { IS_NATIVE, isDesktopApp } from '../../platform/detect';
import { TarjetaQR } from '../../ui/TarjetaQR';
import styles from './DesktopAppOffer.module.css';

/** Only where there is one to have, and only to whoever isn't using it already. */
export const offersDesktopApp = () => HAY_APPS && !isDesktopApp() && !IS_NATIVE;

/** In place of an empty list: what records by itself. */
export function DesktopAppOffer() {
  const downloads = useDownloads();
  return (
    <section className={styles.offer}>
      <h3>{traducir('Grabá tus reuniones con la app de escritorio')}</h3>
      <p>
        {traducir(
          'Desde el navegador no se puede capturar el audio de la compu. Con la app, cada reunión queda grabada y resumida sola.',
        )}
      </p>
      <ul>
        <li>{traducir('Graba tu micrófono y el audio de Meet, Zoom o Teams.')}</li>
        <li>{traducir('Entiende lo que se ve en pantalla y lo suma al recap.')}</li>
        <li>
          {traducir('A los minutos tenés el resumen y los accionables, listos para confirmar.')}
        </li>
      </ul>
      <div className={styles.downloads}>
        {downloads.map(({ os, label, version, url }) => (
          <a key={os} href={url} target="_blank" rel="noreferrer">
            <Download size={14} aria-hidden="true" /> {label} <small>v{version}</small>
          </a>
        ))}
      </div>
      <div className={styles.phone}>
        <TarjetaQR url={new URL(DOWNLOADS_PAGE_URL, window.location.href).href} size={68} />
        <p>
          <strong>{traducir('¿Preferís el teléfono?')}</strong>{' '}
          {traducir(
            'Escaneá el código: en iPhone abre la App Store y en Android, la página de descarga.',
          )}
        </p>
      </div>
    </section>
  );
}
