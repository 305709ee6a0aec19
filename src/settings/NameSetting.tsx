import { Check } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { updateUserProfile } from '../backend/calls/workspaces';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import { Field, TextInput } from '../ui/Field';
import { useConfirmacion } from '../ui/useConfirmacion';
import styles from './Settings.module.css';

export function NameSetting() {
  const { user, token, updateUser } = useAuth();
  const saved = { first_name: user?.first_name ?? '', last_name: user?.last_name ?? '' };
  /** What was typed and isn't saved yet; the rest may still arrive with the profile. */
  const [typed, setTyped] = useState<Partial<typeof saved>>({});
  const [isDone, setDone] = useState(false);
  const names = { ...saved, ...typed };
  const isChanged = names.first_name !== saved.first_name || names.last_name !== saved.last_name;
  const { ocupado, error, ejecutar } = useConfirmacion(async () => {
    const full_name = `${names.first_name} ${names.last_name}`.trim();
    await updateUserProfile({ ...names, full_name }, token);
    updateUser({ ...names, full_name });
    setDone(true);
  }, true);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (isChanged) void ejecutar();
  };
  const field = (name: keyof typeof names, label: string) => (
    <Field label={label}>
      <TextInput
        value={names[name]}
        onChange={({ target }) => {
          setTyped({ ...typed, [name]: target.value });
          setDone(false);
        }}
      />
    </Field>
  );
  return (
    <form className={styles.form} onSubmit={submit}>
      <p>{user?.email}</p>
      {field('first_name', traducir('Nombre'))}
      {field('last_name', traducir('Apellido'))}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <div className={styles.save}>
        <Button type="submit" variant="primary" disabled={!isChanged && !ocupado} busy={ocupado}>
          {traducir('Aceptar cambios')}
        </Button>
        <span role="status">
          {isDone && !isChanged && (
            <>
              <Check size={15} aria-hidden="true" />
              {traducir('Guardado')}
            </>
          )}
        </span>
      </div>
    </form>
  );
}
