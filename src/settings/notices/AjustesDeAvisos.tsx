import { traducir } from '../../i18n';
import { messageOf } from '../../platform/messageOf';
import type { NotificationPrefs } from '../../records/profile';
import { Button } from '../../ui/Button';
import { Spinner } from '../../ui/Spinner';
import { Switch } from '../../ui/Switch';
import styles from './AjustesDeAvisos.module.css';
import { FilaDeAvisos } from './FilaDeAvisos';
import { useNotificationPrefs } from './useNotificationPrefs';

type Kind = 'reminders' | 'tasks' | 'shares';

const KINDS: readonly [Kind, title: string, description: string][] = [
  [
    'reminders',
    traducir('Recordatorios'),
    traducir('Cuando llega la hora de algo que pediste que te recuerde'),
  ],
  ['tasks', traducir('Tareas nuevas'), traducir('Cuando alguien te asigna una tarea')],
  [
    'shares',
    traducir('Compartidos'),
    traducir('Cuando te comparten un documento, un recap o una persona'),
  ],
];

/** What the person is told of, and whether this device tells it. */
export function AjustesDeAvisos() {
  const { prefs, isPending, isError, refetch, save, error } = useNotificationPrefs();

  function flip(kind: Kind, on: boolean) {
    // What is on needs no word in the profile.
    const { [kind]: _, ...others }: NotificationPrefs = prefs ?? {};
    save(on ? others : { ...others, [kind]: false });
  }
  return (
    <section className={styles.settings}>
      <h3>{traducir('Notificaciones')}</h3>
      <FilaDeAvisos />
      {isPending && <Spinner label={traducir('Cargando…')} />}
      {isError && !prefs && (
        <p role="alert" className={styles.error}>
          {traducir('No se pudo cargar.')}{' '}
          <Button size="sm" variant="quiet" onClick={() => void refetch()}>
            {traducir('Reintentar')}
          </Button>
        </p>
      )}
      {prefs && (
        <ul className={styles.kinds}>
          {KINDS.map(([kind, title, description]) => (
            <li key={kind}>
              <div>
                <h4>{title}</h4>
                <p>{description}</p>
              </div>
              <Switch
                label={title}
                checked={prefs[kind] !== false}
                onChange={(on) => flip(kind, on)}
              />
            </li>
          ))}
        </ul>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {messageOf(error) || traducir('No se pudo guardar.')}
        </p>
      )}
    </section>
  );
}
