import type { CSSProperties, MouseEvent } from 'react';
import { chromeIntentUrl, detectInAppBrowser, isInAppBrowser } from '../../backend/acquisition';
import { trackFunnelEvent } from '../../backend/analytics';
import { traducir } from '../../i18n';
import { HAY_GOOGLE } from '../../platform/deployment';
import { isAndroidBrowser } from '../../platform/detect';
import styles from './AvisoNavegadorInterno.module.css';

export const socialAppNames: Partial<Record<string, string>> = {
  facebook: 'Facebook',
  instagram: 'Instagram',
  tiktok: 'TikTok',
  linkedin: 'LinkedIn',
};

interface AvisoProps {
  texto?: string;
  texto2?: string;
  acento?: string;
  borde?: string;
  style?: CSSProperties;
}

/** Google refuses to sign people in inside a social app's browser: says how to get out of it. */
export function AvisoNavegadorInterno({
  texto = 'inherit',
  texto2 = 'inherit',
  acento = '#1C82FF',
  borde = 'rgba(127, 127, 127, 0.3)',
  style,
}: AvisoProps) {
  if (!HAY_GOOGLE || !isInAppBrowser()) return null;
  const navegador = detectInAppBrowser(navigator.userAgent);
  const app = socialAppNames[navegador ?? ''];
  const chrome = isAndroidBrowser() ? chromeIntentUrl() : null;

  function openInChrome(event: MouseEvent<HTMLAnchorElement>) {
    event.currentTarget.href = chromeIntentUrl() ?? event.currentTarget.href;
    trackFunnelEvent('abrir_afuera', { navegador });
  }

  return (
    <div role="note" className={styles.note} style={{ borderColor: borde, ...style }}>
      <strong style={{ color: texto }}>
        {app
          ? traducir('Estás en el navegador de {{app}}', { app })
          : traducir('Estás en el navegador de otra app')}
      </strong>
      <p style={{ color: texto2 }}>
        {chrome
          ? traducir(
              'Desde acá Google no deja entrar con tu cuenta. Abrilo en Chrome, o seguí con tu email.',
            )
          : traducir(
              'Desde acá Google no deja entrar con tu cuenta. Tocá ··· y «Abrir en el navegador», o seguí con tu email.',
            )}
      </p>
      {chrome && (
        <a href={chrome} onClick={openInChrome} className={styles.link} style={{ color: acento }}>
          {traducir('Abrir en Chrome')}
        </a>
      )}
    </div>
  );
}
