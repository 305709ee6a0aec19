import { type FormEvent, type ReactNode, useState } from 'react';
import { traducir } from '../../i18n';
import { APPLE_ACCOUNT_URL } from '../../platform/deployment';
import { Button } from '../../ui/Button';
import { PasswordInput, TextInput } from '../../ui/Field';
import styles from './calendars.module.css';
import { type CalendarAccounts, puedeConectarApple } from './useCalendarAccounts';

interface AltaProps {
  cal: CalendarAccounts;
}

/** iCloud opens with a password that was made for this application alone. */
export function AltaDeICloud({ cal }: AltaProps) {
  const [appleId, setAppleId] = useState('');
  const [applePass, setApplePass] = useState('');
  const asTyped = { autoCapitalize: 'none', autoCorrect: 'off', spellCheck: false } as const;
  return (
    <Alta
      boton={traducir('Conectar')}
      isReady={puedeConectarApple(appleId, applePass)}
      onCancel={() => cal.abrirAlta(null)}
      onSubmit={() => cal.handleAddApple(appleId, applePass)}
    >
      <p>
        {traducir(
          'Apple no tiene un botón de «conectar» para el calendario: hace falta una contraseña de aplicación.',
        )}{' '}
        {traducir('Creala en')}{' '}
        <a href={APPLE_ACCOUNT_URL} target="_blank" rel="noopener noreferrer">
          {new URL(APPLE_ACCOUNT_URL).host}
        </a>
        {', '}
        <strong>
          {traducir('Inicio de sesión y seguridad → Contraseñas específicas para apps')}
        </strong>
        . {traducir('La contraseña de tu Apple ID no sirve.')}
      </p>
      <TextInput
        {...asTyped}
        type="email"
        aria-label={traducir('Apple ID (tu correo)')}
        placeholder={traducir('Apple ID (tu correo)')}
        autoComplete="off"
        value={appleId}
        onChange={({ target }) => setAppleId(target.value)}
      />
      <PasswordInput
        aria-label={traducir('Contraseña de aplicación')}
        placeholder="xxxx-xxxx-xxxx-xxxx"
        autoComplete="off"
        className={styles.code}
        value={applePass}
        onChange={({ target }) => setApplePass(target.value)}
      />
    </Alta>
  );
}

export function AltaDeIcal({ cal }: AltaProps) {
  const [icalSubUrl, setIcalSubUrl] = useState('');
  const [icalSubName, setIcalSubName] = useState('');
  return (
    <Alta
      boton={traducir('Agregar')}
      isReady={icalSubUrl.trim() !== ''}
      onCancel={() => cal.abrirAlta(null)}
      onSubmit={() => cal.handleAddIcal(icalSubUrl, icalSubName)}
    >
      <p>{traducir('Pegá la URL del calendario (webcal:// o https://…​.ics). Solo lectura.')}</p>
      <TextInput
        aria-label={traducir('URL del calendario')}
        placeholder="https://…/calendar.ics"
        inputMode="url"
        autoComplete="off"
        className={styles.code}
        value={icalSubUrl}
        onChange={({ target }) => setIcalSubUrl(target.value)}
      />
      <TextInput
        aria-label={traducir('Nombre (opcional)')}
        placeholder={traducir('Nombre (opcional)')}
        maxLength={200}
        value={icalSubName}
        onChange={({ target }) => setIcalSubName(target.value)}
      />
    </Alta>
  );
}

interface FormProps {
  boton: string;
  isReady: boolean;
  onCancel: () => void;
  onSubmit: () => Promise<void>;
  children: ReactNode;
}

function Alta({ boton, isReady, onCancel, onSubmit, children }: FormProps) {
  const [isBusy, setBusy] = useState(false);
  const submit = async (event: FormEvent) => {
    event.preventDefault();
    if (!isReady || isBusy) return;
    setBusy(true);
    await onSubmit();
    setBusy(false);
  };
  return (
    <form className={styles.alta} onSubmit={submit}>
      {children}
      <footer>
        <Button variant="quiet" onClick={onCancel}>
          {traducir('Cancelar')}
        </Button>
        <Button type="submit" variant="primary" busy={isBusy} disabled={!isReady}>
          {boton}
        </Button>
      </footer>
    </form>
  );
}
