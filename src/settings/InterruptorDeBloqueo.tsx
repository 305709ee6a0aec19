import { useEffect, useState } from 'react';
import { appLockAvailability, setAppLockEnabled, shouldLockForUser } from '../account/lock';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import { Switch } from '../ui/Switch';
import styles from './Settings.module.css';

/** Asks who holds the device when the app opens. Only where the device can tell. */
export function InterruptorDeBloqueo() {
  const { user } = useAuth();
  const userId = user?.id ?? null;
  const [label, setLabel] = useState<string | null>(null);
  const [isOn, setOn] = useState(false);
  useEffect(() => {
    let isCurrent = true;
    void Promise.all([appLockAvailability(), shouldLockForUser(userId)]).then(([found, locks]) => {
      if (!isCurrent) return;
      setLabel(found.available ? found.label : null);
      setOn(locks);
    });
    return () => {
      isCurrent = false;
    };
  }, [userId]);
  if (!label) return null;
  const title = traducir('Pedir {{metodo}} al abrir', { metodo: label });
  return (
    <section className={styles.card}>
      <div className={styles.switchRow}>
        <h3>{title}</h3>
        <Switch
          checked={isOn}
          label={title}
          onChange={async (on) => {
            if (await setAppLockEnabled(on, userId)) setOn(on);
          }}
        />
      </div>
      <p>
        {traducir(
          'Bloquea la app al volver de segundo plano. Sirve para que alguien que agarra el aparato desbloqueado no entre a tus notas.',
        )}
      </p>
    </section>
  );
}
