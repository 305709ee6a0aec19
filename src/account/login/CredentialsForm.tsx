import { type FormEvent, useState } from 'react';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { Field, PasswordInput } from '../../ui/Field';
import { CampoDeEmail } from '../entry/CampoDeEmail';
import card from '../entry/card.module.css';
import {
  enfocarPrimerError,
  errorDeContrasenaExistente,
  errorDeEmail,
  type FieldErrors,
} from '../entry/validation';
import styles from './CredentialsForm.module.css';

export type ModoDeIngreso = 'password' | 'magic';

interface CredentialsFormProps {
  modo: ModoDeIngreso;
  email: string;
  onEmail: (email: string) => void;
  password: string;
  onPassword: (password: string) => void;
  busy: boolean;
  onForgotten?: () => void;
  onSubmit: () => void;
}

export function CredentialsForm(props: CredentialsFormProps) {
  const { modo, email, onEmail, password, onPassword, busy, onForgotten, onSubmit } = props;
  const { setError } = useAuth();
  const [errors, setErrors] = useState<FieldErrors<'email' | 'password'>>({});

  function edited(field: 'email' | 'password') {
    setErrors((current) => ({ ...current, [field]: undefined }));
    setError(null);
  }

  function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    if (busy) return;
    const found = {
      email: errorDeEmail(email),
      password: modo === 'password' ? errorDeContrasenaExistente(password) : undefined,
    };
    setErrors(found);
    if (!enfocarPrimerError(event.currentTarget, found)) onSubmit();
  }

  return (
    <form noValidate onSubmit={submit}>
      <CampoDeEmail
        autoFocus
        error={errors.email}
        value={email}
        readOnly={busy}
        onChange={(event) => {
          onEmail(event.target.value);
          edited('email');
        }}
      />
      {modo === 'password' && (
        <div className={styles.password}>
          <Field label={traducir('Contraseña')} error={errors.password} className={card.field}>
            <PasswordInput
              name="password"
              autoComplete="current-password"
              placeholder="••••••••"
              value={password}
              readOnly={busy}
              onChange={(event) => {
                onPassword(event.target.value);
                edited('password');
              }}
            />
          </Field>
          {/* At the label for the eye, behind the password for the Tab key. */}
          {onForgotten && (
            <button
              type="button"
              className={classes(card.link, styles.forgotten)}
              onClick={onForgotten}
            >
              {traducir('¿Te olvidaste la contraseña?')}
            </button>
          )}
        </div>
      )}
      <Button type="submit" variant="primary" size="lg" block busy={busy} className={card.submit}>
        {submitLabel(modo, busy)}
      </Button>
    </form>
  );
}

function submitLabel(modo: ModoDeIngreso, busy: boolean): string {
  if (modo === 'magic') return busy ? traducir('Enviando…') : traducir('Enviar el link');
  return busy ? traducir('Entrando…') : traducir('Iniciar sesión');
}
