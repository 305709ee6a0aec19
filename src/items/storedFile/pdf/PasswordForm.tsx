import { useState } from 'react';
import { traducir } from '../../../i18n';
import { Button } from '../../../ui/Button';
import { Field, TextInput } from '../../../ui/Field';
import styles from './PdfViewer.module.css';

interface PasswordFormProps {
  isWrong: boolean;
  onGive: (password: string) => void;
}

/** For a document that opens to whoever has its password. It is kept nowhere. */
export function PasswordForm({ isWrong, onGive }: PasswordFormProps) {
  const [password, setPassword] = useState('');
  return (
    <form
      className={styles.password}
      onSubmit={(event) => {
        event.preventDefault();
        onGive(password);
      }}
    >
      <Field
        label={traducir('Este PDF tiene contraseña')}
        error={isWrong && traducir('Esa contraseña no es.')}
      >
        <TextInput
          type="password"
          autoComplete="off"
          value={password}
          onChange={({ target }) => setPassword(target.value)}
        />
      </Field>
      <Button type="submit" variant="primary" disabled={password === ''}>
        {traducir('Abrir')}
      </Button>
    </form>
  );
}
