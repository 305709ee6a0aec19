/*
 * Shows an event's video call and lets somebody ask for one or give it up. A click changes no
 * call: it only reports a choice through `onChoose`, and the parent hands it back as `choice`.
 * While a choice is pending, the row tells what saving will do and offers to undo it.
 */
import { Video } from 'lucide-react';
import { traducir } from '../../i18n';
import { direccionSegura } from '../../platform/safeAddress';
import type { CalendarEvent } from '../../records/calendar/event';
import styles from './Dialog.module.css';

interface VideoCallProps {
  conference: CalendarEvent['conference'];
  canChange: boolean;
  /** What a new one would be. */
  name: string;
  /**
   * Null while nothing waits for the save; undoing goes back to it.
   */
  choice: 'add' | 'remove' | null;
  onChoose: (choice: 'add' | 'remove' | null) => void;
}

/** The video call of an event. It comes and goes when the event is saved. */
export function VideoCall({ conference, canChange, name, choice, onChoose }: VideoCallProps) {
  // Without a call and without the right to add one, the row would have nothing to offer.
  if (!conference && !canChange) return null;
  // It comes from whoever sent the invitation.
  const address = conference && direccionSegura(conference.join_url);
  // The choice is looked at before the call, so one that is about to be removed shows no link to
  // join.
  return (
    <div className={styles.call}>
      <Video size={14} aria-hidden="true" />
      {choice ? (
        <>
          <span>
            {choice === 'remove'
              ? traducir('La videollamada se quita al guardar')
              : traducir('{{name}} se crea al guardar', { name })}
          </span>
          <button type="button" onClick={() => onChoose(null)}>
            {traducir('Deshacer')}
          </button>
        </>
      ) : conference ? (
        <>
          {address && (
            <a href={address} target="_blank" rel="noopener noreferrer">
              {traducir('Unirse a {{name}}', { name: conference.label || name })}
            </a>
          )}
          {canChange && (
            <button
              type="button"
              title={traducir('Quitar la videollamada del evento')}
              onClick={() => onChoose('remove')}
            >
              {traducir('Quitar')}
            </button>
          )}
        </>
      ) : (
        <button type="button" onClick={() => onChoose('add')}>
          {traducir('Agregar {{name}}', { name })}
        </button>
      )}
    </div>
  );
}
