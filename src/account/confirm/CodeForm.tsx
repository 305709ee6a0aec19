import { type FormEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { Field, TextArea } from '../../ui/Field';
import { textoDeFallo } from '../../ui/textoDeError';
import { Banner } from '../entry/Banner';
import { CampoDeEmail } from '../entry/CampoDeEmail';
import card from '../entry/card.module.css';
import { enfocarPrimerError, errorDeEmail, type FieldErrors } from '../entry/validation';
import { ingresoConDestino } from './useConfirmation';

const SHORTEST_CODE = 10;

interface CodeFormProps {
  email: string;
  onEmail: (email: string) => void;
  emailError?: string;
  code: string;
  onCode: (code: string) => void;
  linkFailed: boolean;
  onSubmit: () => void;
}

/** For a code copied out of the mail, and for links that no longer work. */
export function CodeForm(props: CodeFormProps) {
  const { email, onEmail, emailError, code, onCode, linkFailed, onSubmit } = props;
  const { loading, initializing, error, setError } = useAuth();
  const navigate = useNavigate();
  const [errors, setErrors] = useState<FieldErrors<'email' | 'token'>>({});
  const busy = loading && !initializing;

  function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    if (busy) return;
    const found = { email: errorDeEmail(email), token: errorDeCodigo(code.trim()) };
    setErrors(found);
    if (!enfocarPrimerError(event.currentTarget, found)) onSubmit();
  }

  function enterWithPassword() {
    setError(null);
    navigate(ingresoConDestino());
  }

  return (
    <form noValidate onSubmit={submit}>
      {linkFailed ? (
        <>
          <Banner>
            {traducir(
              'Este link ya se usó o venció. Si ya confirmaste tu email, entrá con tu contraseña; si no, pedí uno nuevo acá abajo.',
            )}
          </Banner>
          <Button size="lg" block className={card.above} onClick={enterWithPassword}>
            {traducir('Entrar con mi contraseña')}
          </Button>
        </>
      ) : (
        <Banner>{error && textoDeFallo(error)}</Banner>
      )}
      <CampoDeEmail
        autoComplete="email"
        error={errors.email ?? emailError}
        value={email}
        readOnly={busy}
        onChange={(event) => {
          onEmail(event.target.value);
          setErrors({ ...errors, email: undefined });
        }}
      />
      <Field
        label={traducir('Código de confirmación')}
        hint={traducir(
          'Te mandamos un link de confirmación por mail. Copiá el código del link y pegalo acá.',
        )}
        error={errors.token}
        className={card.field}
      >
        <TextArea
          name="token"
          rows={4}
          autoComplete="off"
          spellCheck={false}
          placeholder={traducir('Pegá el código de confirmación del mail')}
          value={code}
          readOnly={busy}
          onChange={(event) => {
            onCode(event.target.value);
            setErrors({ ...errors, token: undefined });
          }}
        />
      </Field>
      <Button
        type="submit"
        variant="primary"
        size="lg"
        block
        busy={busy}
        className={card.submitAfterBox}
      >
        {busy ? 'Confirming...' : traducir('Confirmar email')}
      </Button>
    </form>
  );
}

function errorDeCodigo(code: string): string | undefined {
  if (!code) return traducir('Pegá el código de confirmación');
  if (code.length < SHORTEST_CODE) return traducir('Ese código no es válido');
}
