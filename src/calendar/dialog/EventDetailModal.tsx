/*
 * Holds an event's fields in a form and hands the outcome to its caller as a new event, an
 * edition, a move to confirm, a deletion or a refusal. The form is filled once, when the dialog
 * opens, and its parts change it through `edit`. Saving an existing event compares the form with
 * it first, since a repetition that changes its day or hour needs a further confirmation. Where a
 * reason for read-only exists, the fields are locked and the footer offers at most to decline.
 */
import { CalendarDays, Lock, Trash2 } from 'lucide-react';
import { type KeyboardEvent, useState } from 'react';
import { traducir } from '../../i18n';
import { shortcutLabel } from '../../platform/detect';
import type { CalendarEvent, NewEvent } from '../../records/calendar/event';
import type { Scope } from '../../records/calendar/series';
import type { ScreenTask } from '../../records/task';
import { useTextosAMedias } from '../../taskPieces/editor/useTextosAMedias';
import { VinculosDeTarea } from '../../taskPieces/editor/VinculosDeTarea';
import { vinculosEn } from '../../taskPieces/editor/vinculosEn';
import { Button } from '../../ui/Button';
import { MarcoDeModal } from '../../ui/kit';
import { useCalendarData, useCalendarHost } from '../contexts';
import type { EventEdition } from '../events/changes';
import { type PendingEventChange, repetitionMoved, shownWhen } from '../events/changes';
import { conectarContactos } from '../events/contacts';
import { calendarOf, miRespuesta, puedeRechazar } from '../events/readOnly';
import { EventChangeConfirm } from '../gestures/EventChangeConfirm';
import type { OpenedEvent } from '../maps/events';
import { CalendarChoice } from './CalendarChoice';
import { Conflicts } from './Conflicts';
import { DeclineButton } from './DeclineButton';
import { DeleteEventDialog } from './DeleteEventDialog';
import styles from './Dialog.module.css';
import { GuestsInput } from './GuestsInput';
import { LinkedTasks } from './LinkedTasks';
import { RecurrenceEditor } from './RecurrenceEditor';
import { ReminderChips } from './ReminderChips';
import {
  editionOf,
  formOf,
  isSameForm,
  lastsIntoNext,
  newEventOf,
  seriesOf,
  useForm,
} from './useForm';
import { VideoCall } from './VideoCall';
import { WhenFields } from './WhenFields';

interface EventDetailModalProps {
  /** Null for a new one. */
  event: OpenedEvent | null;
  /** What the fields begin with, in place of the event's own. */
  inicial: Partial<NewEvent> | EventEdition | null;
  dateStr: string;
  /** A new event is made for this task. */
  newFromTask?: ScreenTask | undefined;
  onCreate: (record: NewEvent) => void;
  onSave: (record: EventEdition) => void;
  /** The same where a repetition has another day or hour then. */
  onMove: (change: PendingEventChange) => void;
  onDelete: (scope: Scope) => void;
  onDecline: () => Promise<boolean>;
  onClose: () => void;
}

/** An event in full, to look at, to change or to write. Whoever saves it takes the dialog away. */
export function EventDetailModal(props: EventDetailModalProps) {
  const { event, inicial, dateStr, newFromTask } = props;
  const { workspaceId } = useCalendarHost();
  const { collections, readOnlyReason } = useCalendarData();
  // Later spreads win: the event's own fields, then the day and hour it is shown at, then `own`.
  // For a new event the first two add nothing, as spreading null is allowed and gives no fields.
  const formWith = (own: EventDetailModalProps['inicial']) =>
    formOf({ ...event, ...(event && shownWhen(event)), ...(own as object) }, dateStr);
  const [form, edit] = useForm(() => formWith(inicial));
  // Opens the deletion dialog on top of this one; cancelling there comes back to the form with its
  // changes kept.
  const [isDeleting, setDeleting] = useState(false);
  // Both the switch for the confirmation and the change it will hand to `onMove`.
  const [moved, setMoved] = useState<PendingEventChange | null>(null);
  const reason = event && readOnlyReason(event);
  // The test for null also tells TypeScript that `event` exists wherever this is true, which the
  // footer relies on for `DeclineState`.
  const isReadOnly = reason !== null && event !== null;
  // What a new one opens with was chosen by pressing a day or an hour; of another one it may be what wasn't saved.
  const [atFirst] = useState(() => (event ? formWith(null) : form));
  // New events have no id and so share one key, `editor_evento_`. `isWritten` counts as unsaved
  // work in the frame below, along with a form that differs from `atFirst`.
  const { isWritten, olvidar } = useTextosAMedias(
    `editor_evento_${event?.id ?? ''}`,
    event,
    form,
    edit,
  );
  const onClose = () => {
    // Comes before the caller's `onClose`, which may take this dialog away.
    olvidar();
    props.onClose();
  };

  // A title of blanks alone doesn't count, so it can't be saved.
  const canSave = !isReadOnly && form.title.trim() !== '';
  // Three ways out: a new event goes to `onCreate`, an edition to `onSave`, and a moved repetition
  // only as far as the confirmation, which calls `onMove` later.
  const save = () => {
    // The button is disabled in this case, but the keyboard shortcut gets here without it.
    if (!canSave) return;
    // Null for a new event, and `move` is then null too, so the last line falls through to
    // `onCreate`.
    const edition = event && editionOf(form, event);
    const move = edition && repetitionMoved(event, edition);
    if (move) {
      setMoved(move);
      return;
    }
    // Placed after the return for a moved repetition: nothing is forgotten while the person may
    // still cancel that.
    olvidar();
    if (edition) props.onSave(edition);
    else props.onCreate(newEventOf(form));
  };
  const onKeyDown = (press: KeyboardEvent) => {
    // Enter alone is left to the field; only with Ctrl or the Meta key does it save.
    if (press.key !== 'Enter' || !(press.metaKey || press.ctrlKey)) return;
    press.preventDefault();
    save();
  };

  // Until the event is saved in its new calendar, it has what the present one can do.
  const calendar = calendarOf(
    { collection_id: event ? event.collection_id : form.collectionId },
    collections,
  );
  // An event of the workspace's own has no calendar here, so no guests can be edited. An existing
  // event also needs its `external_id`; for a new one the chosen calendar is enough, as in a new
  // event with a connected calendar picked.
  const hasInvitations =
    !isReadOnly && calendar !== undefined && (!event || Boolean(event.external_id));
  // With any other provider, or no calendar, `VideoCall` is still rendered but its `canChange` is
  // false.
  const makesCalls = calendar?.provider === 'google' || calendar?.provider === 'microsoft';
  // Google Meet is also the name passed when there is no calendar; `makesCalls` decides whether a
  // choice is possible.
  const callName = calendar?.provider === 'microsoft' ? 'Microsoft Teams' : 'Google Meet';
  // Calendars that can't be written to aren't offered, and without a single writable one the
  // choice is left out altogether.
  const writable = collections.filter(({ can_write }) => can_write);
  return (
    <MarcoDeModal
      ancho={520}
      conCruz
      Icono={CalendarDays}
      titulo={tituloDe(event, isReadOnly)}
      sinGuardar={isWritten || !isSameForm(form, atFirst)}
      descartaConEscape
      onCerrar={onClose}
      pie={
        isReadOnly
          ? {
              nota: (
                <DeclineState event={event} collections={collections} onDecline={props.onDecline} />
              ),
            }
          : {
              onConfirmar: save,
              confirmar: event ? traducir('Guardar cambios') : traducir('Crear evento'),
              teclas: canSave ? shortcutLabel('↵') : undefined,
              deshabilitado: !canSave,
              secundario: event && (
                <Button
                  variant="quiet"
                  icon={<Trash2 size={14} />}
                  onClick={() => setDeleting(true)}
                >
                  {traducir('Eliminar')}
                </Button>
              ),
            }
      }
    >
      <div className={styles.body}>
        <input
          data-foco={isReadOnly ? undefined : ''}
          className={styles.title}
          aria-label={traducir('Título del evento')}
          placeholder={traducir('Título del evento')}
          readOnly={isReadOnly}
          data-cancelado={event?.cancelled ? '' : undefined}
          value={form.title}
          onChange={({ target }) => edit({ title: target.value })}
          onKeyDown={onKeyDown}
        />
        {isReadOnly && (
          <p className={styles.notice}>
            <Lock size={14} aria-hidden="true" />
            {reason}
          </p>
        )}
        {writable.length > 0 && (
          <CalendarChoice
            collections={writable}
            valor={form.collectionId}
            disabled={isReadOnly}
            onChange={(collectionId) => edit({ collectionId })}
          />
        )}
        <WhenFields form={form} edit={edit} disabled={isReadOnly} />
        {!isReadOnly && lastsIntoNext(form) && (
          <p className={styles.conflicts} role="status">
            {traducir(
              'Así cada repetición dura más allá de la siguiente. Hasta cuándo se repite se elige abajo, en «Personalizado…».',
            )}
          </p>
        )}
        {newFromTask && (
          <p className={styles.task}>
            {traducir('Agenda la tarea')} <b>{newFromTask.title}</b>
          </p>
        )}
        {event && <LinkedTasks event={event} />}
        <RecurrenceEditor
          {...seriesOf(event, form)}
          startDateISO={form.startDate}
          disabled={isReadOnly}
          onChange={(recurrence) => edit({ recurrence })}
        />
        <ReminderChips
          value={form.alerts}
          allDay={form.allDay}
          disabled={isReadOnly}
          heredado={traducir('Lo que tengas puesto para este workspace')}
          onChange={(alerts) => edit({ alerts })}
        />
        {!isReadOnly && <Conflicts form={form} event={event} />}
        {(!isReadOnly || form.description) && (
          <textarea
            rows={3}
            className={styles.description}
            aria-label={traducir('Descripción')}
            placeholder={traducir('Descripción (opcional)')}
            readOnly={isReadOnly}
            value={form.description}
            onChange={({ target }) => edit({ description: target.value })}
          />
        )}
        <VideoCall
          conference={event?.conference ?? null}
          canChange={hasInvitations && makesCalls}
          name={callName}
          choice={form.conference}
          onChoose={(conference) => edit({ conference })}
        />
        {(hasInvitations || form.guests.length > 0) && (
          <GuestsInput
            workspaceId={workspaceId}
            value={form.guests}
            readOnly={!hasInvitations}
            accountId={calendar?.account_id ?? null}
            provider={calendar?.provider ?? null}
            onChange={(guests) => edit({ guests, guestsEdited: true })}
            onConectarContactos={() =>
              void conectarContactos(workspaceId, calendar?.provider, calendar?.account_email)
            }
          />
        )}
        <VinculosDeTarea
          workspaceId={workspaceId}
          quitar={traducir('Quitar de este evento')}
          contexto={{ title: form.title, relatedEntities: form.related, excludeTaskId: null }}
          cambios={isReadOnly ? null : vinculosEn(form.related, (related) => edit({ related }))}
        />
      </div>
      {moved && (
        <EventChangeConfirm
          cambioPendiente={moved}
          setCambioPendiente={setMoved}
          cancelarCambio={() => setMoved(null)}
          confirmarCambio={() => {
            // The half-written texts go only now that the move is confirmed; cancelling merely
            // clears `moved` and leaves the form as it was.
            olvidar();
            props.onMove(moved);
          }}
        />
      )}
      {event && isDeleting && (
        <DeleteEventDialog
          event={event}
          onDelete={(scope) => {
            // As with closing and saving, the texts are dropped before the caller is told.
            olvidar();
            props.onDelete(scope);
          }}
          onCancel={() => setDeleting(false)}
        />
      )}
    </MarcoDeModal>
  );
}

/**
 * A missing event is tested first, so a new one is titled as such whatever the second argument
 * says.
 */
function tituloDe(event: CalendarEvent | null, isReadOnly: boolean): string {
  if (!event) return traducir('Nuevo evento');
  return isReadOnly ? traducir('Ver evento') : traducir('Editar evento');
}

interface DeclineStateProps {
  event: CalendarEvent;
  /**
   * Taken from the function's own second parameter, so the prop follows if that type changes.
   */
  collections: Parameters<typeof puedeRechazar>[1];
  onDecline: () => Promise<boolean>;
}

/** What the person can do about an event that they can't change. */
function DeclineState({ event, collections, onDecline }: DeclineStateProps) {
  // Asked before `puedeRechazar`, so whoever has already declined reads that instead of being
  // offered the button again.
  if (miRespuesta(event, collections) === 'declined') {
    return <span className={styles.state}>{traducir('Rechazaste esta invitación')}</span>;
  }
  // What is left after both tests, such as an event that can't be changed and offers nothing to
  // decline, gets the plain read-only note.
  if (puedeRechazar(event, collections)) return <DeclineButton onDecline={onDecline} />;
  return <span className={styles.state}>{traducir('Solo lectura')}</span>;
}
