import { type ChangeEvent, type FormEvent, useRef, useState } from 'react';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { TextInput } from '../../ui/Field';
import { esCodigoPegado } from '../../ui/pastedCode';
import { textoDeFallo } from '../../ui/textoDeError';
import { Banner } from '../entry/Banner';
import card from '../entry/card.module.css';
import { Heading } from '../entry/Heading';
import styles from './SecondFactorStep.module.css';

const SHORTEST_CODE = 6;
const LONGEST_RECOVERY_CODE = 24;

interface StepProps {
  ticket: string;
  onBack: () => void;
}

export function SecondFactorStep({ ticket, onBack }: StepProps) {
  const { verifyMfa, error } = useAuth();
  const [code, setCode] = useState('');
  // Whatever else the session is busy with, the code can be written.
  const [isVerifying, setVerifying] = useState(false);
  const field = useRef<HTMLInputElement>(null);
  const isComplete = code.replaceAll('-', '').length >= SHORTEST_CODE;

  async function verify(typed: string) {
    if (isVerifying || typed.replaceAll('-', '').length < SHORTEST_CODE) return;
    setVerifying(true);
    const { success } = await verifyMfa(ticket, typed, true);
    setVerifying(false);
    if (success) return;
    setCode('');
    // The press on the button has taken the cursor.
    field.current?.focus();
  }

  function onChange(event: ChangeEvent<HTMLInputElement>) {
    const next = event.target.value
      .toUpperCase()
      .replace(/[^0-9A-Z-]/g, '')
      .slice(0, LONGEST_RECOVERY_CODE);
    setCode(next);
    if (esCodigoPegado(event, next, { valorAnterior: code })) void verify(next);
  }

  function onSubmit(event: FormEvent) {
    event.preventDefault();
    void verify(code);
  }

  return (
    <>
      <Heading
        titulo={traducir('Verificación en dos pasos')}
        linea={traducir('Abrí tu app de autenticación y escribí el código de 6 dígitos.')}
      />
      <form className={classes(card.body, card.stack)} onSubmit={onSubmit}>
        <Banner>{error && textoDeFallo(error)}</Banner>
        <TextInput
          ref={field}
          autoFocus
          value={code}
          onChange={onChange}
          readOnly={isVerifying}
          inputMode="numeric"
          autoComplete="one-time-code"
          spellCheck={false}
          placeholder="000000"
          aria-label={traducir('Código de verificación')}
          className={classes(styles.code, code.length > 8 && styles.recovery)}
        />
        <Button
          type="submit"
          variant="primary"
          size="lg"
          block
          busy={isVerifying}
          disabled={!isComplete}
        >
          {isVerifying ? traducir('Verificando…') : traducir('Verificar')}
        </Button>
        <p className={card.note}>
          {traducir('¿Perdiste el teléfono? Escribí acá uno de tus códigos de recuperación.')}
        </p>
      </form>
      <p className={card.footer}>
        <button type="button" className={card.link} onClick={onBack}>
          {traducir('← Volver')}
        </button>
      </p>
    </>
  );
}
