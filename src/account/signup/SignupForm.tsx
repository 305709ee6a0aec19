import { type ChangeEvent, type FormEvent, useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { Field, PasswordInput, TextInput } from '../../ui/Field';
import { CasillaDeTerminos } from '../CasillaDeTerminos';
import { CampoDeEmail } from '../entry/CampoDeEmail';
import card from '../entry/card.module.css';
import {
  enfocarPrimerError,
  errorDeContrasenaNueva,
  errorDeEmail,
  type FieldErrors,
} from '../entry/validation';

export interface NewAccount {
  name: string;
  email: string;
  password: string;
}

type FieldName = 'name' | 'email' | 'password' | 'confirmPassword';

interface SignupFormProps {
  initialEmail: string;
  busy: boolean;
  terminos: { checked: boolean; error: string | null; onChange: (checked: boolean) => void };
  onEdit: () => void;
  /** Answers whether the terms are accepted, and says so beside them when they aren't. */
  requireTerms: () => boolean;
  onRefused: () => void;
  onSubmit: (account: NewAccount) => void;
}

export function SignupForm(props: SignupFormProps) {
  const { initialEmail, busy, terminos, onEdit, requireTerms, onRefused, onSubmit } = props;
  const [values, setValues] = useState({
    name: '',
    email: initialEmail,
    password: '',
    confirmPassword: '',
  });
  const [errors, setErrors] = useState<FieldErrors<FieldName>>({});

  const input = (name: FieldName) => ({
    name,
    value: values[name],
    readOnly: busy,
    onChange(event: ChangeEvent<HTMLInputElement>) {
      setValues({ ...values, [name]: event.target.value });
      setErrors({ ...errors, [name]: undefined });
      onEdit();
    },
  });

  function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    if (busy) return;
    const found = findErrors(values);
    setErrors(found);
    const accepted = requireTerms();
    const refused = enfocarPrimerError(event.currentTarget, {
      ...found,
      terminos: accepted ? undefined : '!',
    });
    if (refused) return onRefused();
    const { name, email, password } = values;
    onSubmit({ name, email, password });
  }

  return (
    <form noValidate onSubmit={submit}>
      <Field label={traducir('Tu nombre')} error={errors.name} className={card.field}>
        <TextInput {...input('name')} autoFocus autoComplete="name" placeholder="Ana Pérez" />
      </Field>
      <CampoDeEmail error={errors.email} {...input('email')} />
      <Field
        label={traducir('Contraseña')}
        error={errors.password}
        hint={traducir('Al menos 8 caracteres, con mayúsculas, minúsculas y números')}
        className={card.field}
      >
        <PasswordInput {...input('password')} autoComplete="new-password" />
      </Field>
      <Field
        label={traducir('Repetí la contraseña')}
        error={errors.confirmPassword}
        className={card.field}
      >
        <PasswordInput {...input('confirmPassword')} autoComplete="new-password" />
      </Field>
      <CasillaDeTerminos {...terminos} disabled={busy} />
      <Button
        type="submit"
        variant="primary"
        size="lg"
        block
        busy={busy}
        className={card.submitAfterBox}
      >
        {busy ? traducir('Creando la cuenta…') : traducir('Crear cuenta')}
      </Button>
    </form>
  );
}

function findErrors(values: Record<FieldName, string>): FieldErrors<FieldName> {
  const { name, email, password, confirmPassword } = values;
  return {
    name: errorDeNombre(name.trim()),
    email: errorDeEmail(email),
    password: errorDeContrasenaNueva(password),
    confirmPassword: errorDeRepeticion(confirmPassword, password),
  };
}

function errorDeNombre(name: string): string | undefined {
  if (!name) return traducir('Escribí tu nombre');
  if (name.length < 2) return traducir('El nombre tiene que tener al menos 2 letras');
}

function errorDeRepeticion(repeated: string, password: string): string | undefined {
  if (!repeated) return traducir('Repetí la contraseña');
  if (repeated !== password) return traducir('Las contraseñas no coinciden');
}
