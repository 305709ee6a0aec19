import { Pencil } from 'lucide-react';
import { type FormEvent, type KeyboardEvent, useState } from 'react';
import { updateUserProfile } from '../backend/calls/workspaces';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import { Button, IconButton } from '../ui/Button';
import { Field, TextInput } from '../ui/Field';
import { useConfirmacion } from '../ui/useConfirmacion';
import styles from './Settings.module.css';

/** What the person is called. A pencil leads to the two fields. */
export function NameSetting() {
  const { user } = useAuth();
  const [isEditing, setEditing] = useState(false);
  const names = { first_name: user?.first_name ?? '', last_name: user?.last_name ?? '' };
  if (isEditing) return <Nombres saved={names} onListo={() => setEditing(false)} />;
  return (
    <section>
      <h3>{traducir('Nombre y apellido')}</h3>
      <div className={styles.name}>
        <strong>{fullName(names) || traducir('Sin completar')}</strong>
        <IconButton size="sm" label={traducir('Editar')} onClick={() => setEditing(true)}>
          <Pencil size={14} />
        </IconButton>
      </div>
      <p className={styles.help}>{user?.email}</p>
    </section>
  );
}

interface Names {
  first_name: string;
  last_name: string;
}

const fullName = ({ first_name, last_name }: Names) => `${first_name} ${last_name}`.trim();

function Nombres({ saved, onListo }: { saved: Names; onListo: () => void }) {
  const { token, updateUser } = useAuth();
  const [names, setNames] = useState(saved);
  const isChanged = names.first_name !== saved.first_name || names.last_name !== saved.last_name;
  const { ocupado, error, ejecutar } = useConfirmacion(async () => {
    const full_name = fullName(names);
    await updateUserProfile({ ...names, full_name }, token);
    updateUser({ ...names, full_name });
    onListo();
  }, true);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (isChanged) void ejecutar();
  };
  const onKeyDown = (press: KeyboardEvent) => {
    if (press.key !== 'Escape' || ocupado) return;
    // The dialog stays open.
    press.stopPropagation();
    onListo();
  };
  const field = (name: keyof Names, label: string) => (
    <Field label={label}>
      <TextInput
        autoFocus={name === 'first_name'}
        value={names[name]}
        onChange={({ target }) => setNames({ ...names, [name]: target.value })}
        onKeyDown={onKeyDown}
      />
    </Field>
  );
  return (
    <form className={styles.form} onSubmit={submit}>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      {field('first_name', traducir('Nombre'))}
      {field('last_name', traducir('Apellido'))}
      <div className={styles.save}>
        <Button type="submit" variant="primary" disabled={!isChanged && !ocupado} busy={ocupado}>
          {traducir('Aceptar cambios')}
        </Button>
        <Button variant="quiet" disabled={ocupado} onClick={onListo}>
          {traducir('Cancelar')}
        </Button>
      </div>
    </form>
  );
}
