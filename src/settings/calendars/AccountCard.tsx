import { Check, Pencil } from 'lucide-react';
import { type CSSProperties, type KeyboardEvent, useRef } from 'react';
import { traducir } from '../../i18n';
import type {
  CalendarAccount,
  CalendarProvider,
  ServedCollection,
} from '../../records/calendar/event';
import { Button, IconButton } from '../../ui/Button';
import { RowName } from '../../ui/rowName';
import styles from './AccountCard.module.css';
import type { CalendarAccounts } from './useCalendarAccounts';

const PROVIDERS: Partial<Record<CalendarProvider, string>> = {
  google: 'Google Calendar',
  microsoft: 'Microsoft',
  ical: traducir('iCal · solo lectura'),
};

interface AccountCardProps {
  account: CalendarAccount;
  cal: CalendarAccounts;
  soloDesdeLaWeb: boolean;
}

/** One connected account with its calendars. */
export function AccountCard({ account, cal, soloDesdeLaWeb }: AccountCardProps) {
  const { id, email, display_name: name, provider, status, collections, failure } = account;
  const isActive = status === 'active';
  const title = name || email || traducir('Cuenta');
  const isConsented = provider === 'google' || provider === 'microsoft';
  const count = collections.length;
  const state = isActive
    ? `${count} ${count === 1 ? traducir('calendario') : traducir('calendarios')}`
    : traducir('requiere reconexión');
  const address = name && email && name !== email ? email : null;
  return (
    <RowName value={title}>
      <section className={styles.account}>
        <header>
          <div>
            {cal.editingAccId === id ? (
              <NameField account={account} cal={cal} />
            ) : (
              <h4>
                <span>{title}</span>
                <IconButton
                  size="sm"
                  label={traducir('Renombrar')}
                  onClick={() => cal.setEditingAccId(id)}
                >
                  <Pencil size={12} />
                </IconButton>
              </h4>
            )}
            <p className={isActive ? undefined : styles.warning}>
              {[address, PROVIDERS[provider] ?? provider, state].filter(Boolean).join(' · ')}
            </p>
          </div>
          {!isActive && isConsented && !soloDesdeLaWeb && (
            <Button
              size="sm"
              variant="primary"
              disabled={cal.calConnecting}
              onClick={() => cal.handleConnectCalendar(provider, email)}
            >
              {traducir('Reconectar')}
            </Button>
          )}
          <Button size="sm" variant="quiet" onClick={() => cal.handleDisconnectCalendar(id)}>
            {traducir('Desconectar')}
          </Button>
        </header>
        {failure && (isActive || !isConsented) && (
          <p className={styles.warning}>{traducir(failure)}</p>
        )}
        {isActive && count > 0 && (
          <ul>
            {collections.map((collection) => (
              <li key={collection.id}>
                <CalendarRow
                  collection={collection}
                  onToggle={() => cal.handleToggleCollection(account, collection)}
                />
              </li>
            ))}
          </ul>
        )}
      </section>
    </RowName>
  );
}

function CalendarRow({
  collection: { name, color, is_visible, can_write },
  onToggle,
}: {
  collection: ServedCollection;
  onToggle: () => void;
}) {
  const isShown = is_visible !== false;
  return (
    // biome-ignore lint/a11y/useSemanticElements: its box has the calendar's colour
    <button
      type="button"
      role="checkbox"
      aria-checked={isShown}
      className={styles.calendar}
      style={{ '--own': color || 'var(--blue)' } as CSSProperties}
      title={
        isShown
          ? traducir('Si lo destildás, deja de verse y de avisarte en este workspace')
          : traducir('Destildado: no se ve ni te avisa en este workspace')
      }
      onClick={onToggle}
    >
      <i>{isShown && <Check size={11} strokeWidth={3} aria-hidden="true" />}</i>
      <span>{name}</span>
      {can_write === false && <small>{traducir('sólo lectura')}</small>}
    </button>
  );
}

function NameField({ account, cal }: Pick<AccountCardProps, 'account' | 'cal'>) {
  const { display_name: name, email } = account;
  const isLeft = useRef(false);
  const onKeyDown = (press: KeyboardEvent<HTMLInputElement>) => {
    if (press.key === 'Enter') press.currentTarget.blur();
    if (press.key !== 'Escape') return;
    // The dialog stays open.
    press.stopPropagation();
    isLeft.current = true;
    cal.setEditingAccId(null);
  };
  return (
    <input
      // biome-ignore lint/a11y/noAutofocus: it takes the place of the button that was pressed
      autoFocus
      className={styles.name}
      aria-label={traducir('Renombrar')}
      placeholder={email ?? ''}
      defaultValue={name === email ? '' : name}
      maxLength={200}
      onKeyDown={onKeyDown}
      onBlur={({ target }) => {
        if (!isLeft.current) void cal.handleRenameAccount(account, target.value);
      }}
    />
  );
}
