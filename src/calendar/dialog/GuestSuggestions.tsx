/*
 * Draws the list under the guest field: a hint when there is nothing to offer, the suggestions,
 * and a button to connect the person's contacts where that is possible. It keeps no state: the
 * mark, the text and the entries come from the field, and moves and picks go back through
 * callbacks.
 */
import { BookUser } from 'lucide-react';
import type { CSSProperties, RefObject } from 'react';
import type { ContactSuggestion } from '../../backend/calls/calendar';
import { traducir } from '../../i18n';
import styles from './Guests.module.css';
import { CONTACT_SOURCE_LABELS } from './guests';
import type { useContacts } from './useContacts';

interface GuestSuggestionsProps {
  /**
   * Given to the listbox, and named by the field in `aria-controls`, so both must receive the same
   * id.
   */
  listId: string;
  /**
   * Set on the outer box, which holds the hint and the connect button as well as the options.
   */
  list: RefObject<HTMLDivElement | null>;
  /**
   * Addresses serve as React keys, so no two entries may share one. An empty list shows its hint
   * only once the search has ended.
   */
  entries: readonly ContactSuggestion[];
  marked: number;
  /**
   * Only chooses between the two hints; blanks alone count as nothing written.
   */
  typed: string;
  provider: string | null;
  /**
   * Typed by what the hook returns, so the two can't drift apart.
   */
  contacts: ReturnType<typeof useContacts>;
  style: CSSProperties;
  /**
   * Called while the mouse moves, but only for an option other than the marked one, which spares
   * needless updates.
   */
  onMark: (index: number) => void;
  onPick: (contact: ContactSuggestion) => void;
  onConectar: () => void;
}

/** Whom one may mean. */
export function GuestSuggestions(props: GuestSuggestionsProps) {
  const { listId, list, entries, marked, typed, provider, contacts, style } = props;
  const { onMark, onPick, onConectar } = props;
  return (
    <div ref={list} className={styles.list} style={style}>
      {entries.length === 0 && !contacts.isSearching && (
        <p>
          {typed.trim()
            ? traducir('Nadie con ese nombre. Escribí el correo completo para invitarlo igual.')
            : traducir('Escribí un nombre o un correo.')}
        </p>
      )}
      <div id={listId} role="listbox">
        {entries.map((contact, index) => (
          <button
            key={contact.email}
            type="button"
            role="option"
            aria-selected={index === marked}
            tabIndex={-1}
            // The field keeps the cursor.
            onPointerDown={(event) => event.preventDefault()}
            onMouseMove={() => index !== marked && onMark(index)}
            onClick={() => onPick(contact)}
          >
            <span>
              {contact.source === 'manual'
                ? traducir('Invitar a {{name}}', { name: contact.name })
                : contact.name}
              {contact.email !== contact.name.toLowerCase() && <small>{contact.email}</small>}
            </span>
            <i>{CONTACT_SOURCE_LABELS[contact.source]}</i>
          </button>
        ))}
      </div>
      {contacts.canConnect && (
        <button
          type="button"
          className={styles.connect}
          onPointerDown={(event) => event.preventDefault()}
          onClick={onConectar}
        >
          <BookUser size={13} aria-hidden="true" />
          {traducir('Buscar también en mis contactos de {{name}}', {
            name: provider === 'microsoft' ? 'Outlook' : 'Google',
          })}
        </button>
      )}
    </div>
  );
}
