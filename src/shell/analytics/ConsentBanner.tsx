import { useEffect, useId, useRef, useState } from 'react';
import {
  type ConsentDecision,
  consentBannerNeeded,
  decideConsent,
  measuresHere,
  trackPageView,
} from '../../backend/analytics';
import { onWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { getCssZoom, isPhone } from '../../platform/detect';
import { Button } from '../../ui/Button';
import { bottomNotice } from '../../ui/bottomNotices';
import { LAYERS } from '../../ui/layers';
import { ABOVE_TAB_BAR } from '../../ui/theme';
import styles from './ConsentBanner.module.css';

const HEIGHT_PROPERTY = '--qv-consent-h';
const GAP = 12;
const OVER_THE_EDGE = '18px, env(safe-area-inset-bottom, 0px)';

/** Asks whether the use of the application may be measured, where the law wants to be asked. */
export function ConsentBanner() {
  const [shown, setShown] = useState(false);
  useEffect(() => setShown(measuresHere() && consentBannerNeeded()), []);
  useEffect(() => onWindowEvent('qv:consent-open', () => setShown(true)), []);

  const decide = (decision: ConsentDecision) => {
    decideConsent(decision);
    setShown(false);
    if (decision === 'granted') trackPageView(location.pathname);
  };

  return shown ? <Banner onDecide={decide} /> : null;
}

function Banner({ onDecide }: { onDecide: (decision: ConsentDecision) => void }) {
  const banner = useRef<HTMLDivElement>(null);
  const titleId = useId();
  useEffect(() => publishHeight(banner.current), []);

  return (
    <div
      ref={banner}
      role="dialog"
      aria-live="polite"
      aria-labelledby={titleId}
      className={styles.banner}
      style={{
        zIndex: LAYERS.consentBanner,
        bottom: `max(${isPhone() ? ABOVE_TAB_BAR : OVER_THE_EDGE}, var(--qv-above, 0px))`,
      }}
    >
      <div className={styles.words}>
        <h2 id={titleId}>{traducir('Cookies de medición')}</h2>
        <p>
          {traducir(
            'Usamos Google Analytics para saber qué pantallas se usan. No hay publicidad ni seguimiento entre sitios. Si decís que no, la aplicación funciona igual.',
          )}
        </p>
      </div>
      <div className={styles.choices}>
        <Button onClick={() => onDecide('denied')}>{traducir('Rechazar')}</Button>
        <Button variant="primary" onClick={() => onDecide('granted')}>
          {traducir('Aceptar')}
        </Button>
      </div>
    </div>
  );
}

/** Other floating elements keep clear of the banner with this height. */
function publishHeight(banner: HTMLElement | null) {
  if (!banner) return;
  const root = document.documentElement.style;
  const measure = () => {
    const height = (window.innerHeight - banner.getBoundingClientRect().top) / getCssZoom();
    root.setProperty(HEIGHT_PROPERTY, `${Math.ceil(height) + GAP}px`);
  };
  measure();
  window.addEventListener('resize', measure);
  const leave = bottomNotice(banner);
  return () => {
    leave?.();
    window.removeEventListener('resize', measure);
    root.removeProperty(HEIGHT_PROPERTY);
  };
}
