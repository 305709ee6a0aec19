import { type ChangeEvent, type FormEvent, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { TextInput } from '../../ui/Field';
import { esCodigoPegado } from '../../ui/pastedCode';
import styles from './TwoStep.module.css';
import type { DosPasos } from './useDosPasos';

const LENGTH = 6;

interface AltaProps {
  dosPasos: DosPasos;
  alta: NonNullable<DosPasos['alta']>;
}

/** The key for the app, and the first code that proves that the app has it. */
export function AltaDelSegundoPaso({ dosPasos, alta }: AltaProps) {
  const { ocupado, confirmar, cancelar } = dosPasos;
  const [code, setCode] = useState('');
  const field = useRef<HTMLInputElement>(null);

  async function send(typed: string) {
    if (ocupado || typed.length !== LENGTH) return;
    if (await confirmar(alta, typed)) return;
    setCode('');
    // The press on the button has taken the cursor.
    field.current?.focus();
  }

  function onChange(event: ChangeEvent<HTMLInputElement>) {
    const next = event.target.value.replace(/\D/g, '').slice(0, LENGTH);
    setCode(next);
    if (esCodigoPegado(event, next, { valorAnterior: code })) void send(next);
  }

  function onSubmit(event: FormEvent) {
    event.preventDefault();
    void send(code);
  }

  return (
    <form className={styles.enrolment} onSubmit={onSubmit}>
      <p>
        {traducir('Escaneá este código con Google Authenticator, 1Password, Authy o la que uses:')}
      </p>
      <img src={alta.qr} width={180} height={180} alt={traducir('Código QR')} />
      <details>
        <summary>{traducir('¿No podés escanear? Escribí la clave a mano')}</summary>
        <code>{alta.secreto}</code>
      </details>
      <div className={styles.buttons}>
        <TextInput
          ref={field}
          autoFocus
          value={code}
          onChange={onChange}
          readOnly={ocupado}
          inputMode="numeric"
          autoComplete="one-time-code"
          placeholder="000000"
          aria-label={traducir('Código de verificación')}
          className={styles.code}
        />
        <Button type="submit" variant="primary" disabled={ocupado || code.length < LENGTH}>
          {traducir('Activar')}
        </Button>
        <Button variant="quiet" onClick={cancelar}>
          {traducir('Cancelar')}
        </Button>
      </div>
    </form>
  );
}
