import { CalendarDays, FileText, X } from 'lucide-react';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import { IconButton } from '../../../ui/Button';
import { useOpenRecap } from '../context';
import styles from './NotesTab.module.css';
import type { EscritoDuranteLaReunionProps } from './useEscritoDuranteLaReunion';

/** What was written elsewhere during the meeting, to open it or to say that it doesn't belong here. */
export function EscritoDuranteLaReunion({
  docsDeLaReunion,
  diarioDeLaReunion,
  quitarDocDeLaReunion,
  quitarFragmentoDeLaReunion,
}: EscritoDuranteLaReunionProps) {
  const { isOwn } = useOpenRecap();
  return (
    <>
      {docsDeLaReunion.length > 0 && (
        <section className={styles.written}>
          <h3
            title={traducir('Documentos que se editaron mientras se grababa y hablan de lo mismo')}
          >
            {traducir('Documentos escritos durante la reunión')}
          </h3>
          <ul className={styles.documents}>
            {docsDeLaReunion.map(({ id, name }) => (
              <li key={id}>
                <FileText size={13} aria-hidden="true" />
                <button
                  type="button"
                  className={styles.name}
                  onClick={() => sendWindowEvent('qv:chat-open-document', { id })}
                >
                  {name || traducir('Sin título')}
                </button>
                {isOwn && <Quitar onQuitar={() => quitarDocDeLaReunion(id)} />}
              </li>
            ))}
          </ul>
        </section>
      )}
      {diarioDeLaReunion.length > 0 && (
        <section className={styles.written}>
          <h3
            title={traducir(
              'Lo que anotaste en el Diario mientras se grababa y es de esta reunión',
            )}
          >
            {traducir('Anotado en el Diario durante la reunión')}
          </h3>
          <ul className={styles.fragments}>
            {diarioDeLaReunion.map(({ id, note_date, texto }) => {
              const date = note_date.slice(0, 10);
              return (
                <li key={id}>
                  <CalendarDays size={14} aria-hidden="true" />
                  <button
                    type="button"
                    className={styles.quote}
                    title={traducir('Ir al Diario')}
                    onClick={() => sendWindowEvent('qv:open-daily', { date })}
                  >
                    <small>{dayOf(date)}</small>
                    <span>{texto}</span>
                  </button>
                  {isOwn && <Quitar onQuitar={() => quitarFragmentoDeLaReunion(id)} />}
                </li>
              );
            })}
          </ul>
        </section>
      )}
    </>
  );
}

const Quitar = ({ onQuitar }: { onQuitar: () => void }) => (
  <IconButton size="sm" label={traducir('Sacar de esta reunión')} onClick={onQuitar}>
    <X size={13} />
  </IconButton>
);

const dayOf = (date: string) =>
  new Date(`${date}T12:00:00`).toLocaleDateString(traducir('es-AR'), {
    weekday: 'short',
    day: 'numeric',
    month: 'short',
  });
