import { useState } from 'react';
import {
  analyticsAllowed,
  type ConsentDecision,
  decideConsent,
  readConsent,
  trackPageView,
} from '../backend/analytics';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import { classes } from '../ui/classes';
import styles from './MeasurementConsentSettings.module.css';
import settings from './Settings.module.css';

/** The card of the account's security settings that changes what was answered to the banner. */
export function MeasurementConsentSettings() {
  const [decision, setDecision] = useState(readConsent);
  const allowed = analyticsAllowed();

  const decide = (next: ConsentDecision) => {
    decideConsent(next);
    setDecision(next);
    if (next === 'granted' && !allowed) trackPageView(location.pathname);
  };

  const choice = (value: ConsentDecision, label: string) => (
    <Button
      size="sm"
      variant={decision === value ? 'primary' : 'secondary'}
      aria-pressed={decision === value}
      onClick={() => decide(value)}
    >
      {label}
    </Button>
  );

  return (
    <section className={settings.card}>
      <header className={styles.header}>
        <h3>{traducir('Cookies de medición')}</h3>
        <span className={classes(styles.badge, allowed && styles.on)}>
          {allowed ? traducir('Activada') : traducir('Desactivada')}
        </span>
      </header>
      <p>
        {traducir(
          'Google Analytics, para saber qué pantallas se usan. No hay publicidad ni seguimiento entre sitios, y la aplicación funciona igual si lo desactivás.',
        )}
      </p>
      <div className={styles.choices}>
        {choice('granted', traducir('Aceptar'))}
        {choice('denied', traducir('Rechazar'))}
      </div>
    </section>
  );
}
