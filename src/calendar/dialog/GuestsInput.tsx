/*
 * Shows the guests of an event and, unless it is read-only, a combobox to add more. The text typed
 * drives `useContacts`, whose findings `offered` turns into the entries of the list; `marked`
 * points at one of them for the keyboard and the mouse alike. The guests themselves live with the
 * caller: adding or removing hands a new array to `onChange`.
 */
import { Check, Search, X } from 'lucide-react';
import { type KeyboardEvent, useId, useRef, useState } from 'react';
import type { ContactSuggestion } from '../../backend/calls/calendar';
import { traducir } from '../../i18n';
import type { EventAttendee } from '../../records/calendar/event';
import { useDropDown } from '../../ui/floating';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { Spinner } from '../../ui/Spinner';
import { GuestSuggestions } from './GuestSuggestions';
import styles from './Guests.module.css';
import { asGuest, isGuest, offered, RSVP_STATUS, respuestaDe } from './guests';
import { useContacts } from './useContacts';

interface GuestsInputProps {
  value: readonly EventAttendee[];
  onChange: (guests: EventAttendee[]) => void;
  workspaceId: string;
  /** Of the event's calendar. */
  accountId: string | null;
  provider: string | null;
  readOnly?: boolean;
  onConectarContactos: () => void;
}

/** Who is invited, with their answers, and a field that knows the person's contacts. */
export function GuestsInput(props: GuestsInputProps) {
  const { value, onChange, workspaceId, accountId, provider, readOnly = false } = props;
  const { onConectarContactos } = props;
  const [typed, setTyped] = useState('');
  const [open, setOpen] = useState(false);
  // An index into `entries`. It returns to 0 when the text changes or a guest is added, since the
  // entries are then others.
  const [marked, setMarked] = useState(0);
  const listId = useId();
  const frame = useRef<HTMLLabelElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const field = useRef<HTMLInputElement>(null);
  // A read-only field never counts as open here, whatever `open` says.
  const contacts = useContacts({ workspaceId, accountId, typed, isOpen: open && !readOnly });
  const entries = offered(typed, contacts, value);
  const close = () => setOpen(false);
  // The list is drawn through a portal, outside the frame's element, so it has to be named here
  // for a press on it to count as inside.
  useOverlay({ open, inside: [frame, list], press: 'pass', onClose: close });
  const placement = useDropDown({ open, trigger: frame, room: 150, width: ({ width }) => width });

  // Takes undefined, as when Enter is pressed with no entries. Someone already invited isn't added
  // twice, and the text then stays in the field.
  const add = (contact: ContactSuggestion | undefined) => {
    const guest = contact && asGuest(contact);
    if (!guest || isGuest(value, guest.email)) return;
    onChange([...value, guest]);
    setTyped('');
    setMarked(0);
    // The field has moved on by a guest, and whoever writes on opens it again.
    close();
  };
  // Capitals are ignored, so every guest whose address differs only in them goes too.
  const remove = ({ email }: EventAttendee) =>
    onChange(value.filter((guest) => guest.email.toLowerCase() !== email.toLowerCase()));

  const onKeyDown = (event: KeyboardEvent) => {
    // While an input method is composing, Enter accepts the characters and must not pick a guest.
    if (event.nativeEvent.isComposing) return;
    switch (event.key) {
      case 'ArrowDown':
      case 'ArrowUp': {
        event.preventDefault();
        setOpen(true);
        const step = event.key === 'ArrowDown' ? 1 : -1;
        // Stays within the list. With four entries, down from 3 gives min(4, 3) = 3, and up from 0
        // gives max(0, -1) = 0. With no entries the upper bound is -1, and the outer `max` brings
        // it back to 0.
        setMarked(Math.max(0, Math.min(marked + step, entries.length - 1)));
        break;
      }
      case 'Enter':
      case ',':
      case ';':
        // In a blank field these keys keep their usual effect. With text they all pick the marked
        // entry, and a comma or semicolon isn't written.
        if (!typed.trim()) return;
        event.preventDefault();
        add(entries[marked]);
        break;
      case 'Backspace': {
        const last = value.at(-1);
        // Tests the text untrimmed: a lone space is deleted first, and only the next Backspace
        // takes the last guest away.
        if (!typed && last) remove(last);
        break;
      }
    }
  };
  return (
    <div className={styles.guests}>
      <h3>
        {traducir('Invitados')}
        {value.length > 0 && ` (${value.length})`}
      </h3>
      <ul>
        {value.map((guest) => (
          <Guest key={guest.email} guest={guest} onRemove={readOnly ? undefined : remove} />
        ))}
      </ul>
      {!readOnly && (
        <label ref={frame} className={styles.field} data-abierto={open || undefined}>
          {contacts.isSearching ? <Spinner size="xs" /> : <Search size={13} aria-hidden="true" />}
          <input
            ref={field}
            role="combobox"
            aria-expanded={open}
            aria-controls={listId}
            aria-label={traducir('Invitar a alguien')}
            placeholder={traducir('Nombre o correo…')}
            value={typed}
            onFocus={() => setOpen(true)}
            onBlur={() => {
              close();
              // Whoever has written an address whole means it.
              if (entries[0]?.source === 'manual') add(entries[0]);
            }}
            onChange={({ target }) => {
              // After a guest is added the field keeps its focus and `onFocus` doesn't fire again,
              // so writing has to reopen the list.
              setTyped(target.value);
              setMarked(0);
              setOpen(true);
            }}
            onKeyDown={onKeyDown}
          />
        </label>
      )}
      {placement && (
        <Portal>
          <GuestSuggestions
            listId={listId}
            list={list}
            entries={entries}
            marked={marked}
            provider={provider}
            contacts={contacts}
            typed={typed}
            style={{ ...placement.style, width: placement.width, zIndex: LAYERS.selectorMenu }}
            onMark={setMarked}
            onPick={(contact) => {
              add(contact);
              // Returns the cursor to the field, so that another guest can be written at once.
              field.current?.focus();
            }}
            onConectar={() => {
              close();
              onConectarContactos();
            }}
          />
        </Portal>
      )}
    </div>
  );
}

interface GuestProps {
  guest: EventAttendee;
  /**
   * Undefined where the guests are read-only, which leaves the button out.
   */
  onRemove: ((guest: EventAttendee) => void) | undefined;
}

function Guest({ guest, onRemove }: GuestProps) {
  // The colour paints the dot; the label is put in words in the tooltip and on the check mark, so
  // the answer isn't told by colour alone.
  const { colour, label } = respuestaDe(guest.status);
  return (
    <li data-respuesta={guest.status} title={`${guest.email} — ${label}`}>
      <i style={{ background: colour }} />
      <span>{guest.name || guest.email}</span>
      {guest.status === RSVP_STATUS.accepted.key && <Check size={11} aria-label={label} />}
      {onRemove && (
        <button
          type="button"
          title={traducir('Sacar del evento')}
          aria-label={`${traducir('Sacar del evento')}: ${guest.name || guest.email}`}
          onClick={() => onRemove(guest)}
        >
          <X size={11} aria-hidden="true" />
        </button>
      )}
    </li>
  );
}
