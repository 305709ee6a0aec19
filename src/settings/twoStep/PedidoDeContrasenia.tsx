import { useState } from 'react';
import { traducir } from '../../i18n';
import { PasswordInput } from '../../ui/Field';
import { DialogoDeConfirmacion } from '../../ui/kit';

interface PedidoProps {
  title: string;
  message: string;
  /** What it throws shows in the dialog. */
  onPassword: (password: string) => Promise<void>;
  onClose: () => void;
}

export function PedidoDeContrasenia({ title, message, onPassword, onClose }: PedidoProps) {
  const [password, setPassword] = useState('');
  const confirm = async () => {
    await onPassword(password);
    onClose();
  };
  return (
    <DialogoDeConfirmacion
      isOpen
      title={title}
      message={message}
      confirmDisabled={password === ''}
      onConfirm={confirm}
      onCancel={onClose}
    >
      <PasswordInput
        data-foco
        autoComplete="current-password"
        aria-label={traducir('Contraseña')}
        value={password}
        onChange={(event) => setPassword(event.target.value)}
      />
    </DialogoDeConfirmacion>
  );
}
