/*
 * Asks for a device's new name in a dialog and hands it to onSave. The typed text lives here until
 * it is submitted, and the frame is told of unsaved work while it differs from the alias. Closing
 * after a save is left to the parent, since submitting doesn't call onClose.
 */
import { useState } from 'react';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import { DialogFrame } from '../ui/DialogFrame';
import { TextInput } from '../ui/Field';
import styles from './devices.module.css';

interface RenameDeviceDialogProps {
  alias: string;
  onSave: (alias: string) => Promise<void>;
  onClose: () => void;
}

export function RenameDeviceDialog({ alias, onSave, onClose }: RenameDeviceDialogProps) {
  // The alias only seeds the field: a later change of the prop doesn't replace what was typed.
  const [typed, setTyped] = useState(alias);
  const [isSaving, setSaving] = useState(false);
  const title = traducir('Editar nombre del dispositivo');
  return (
    <DialogFrame
      label={title}
      className={styles.dialog}
      unsaved={typed !== alias}
      dropsOnEscape
      onClose={onClose}
    >
      <form
        onSubmit={async (event) => {
          event.preventDefault();
          // A name of spaces alone isn't sent, and Enter during a save doesn't send it twice.
          if (!typed.trim() || isSaving) return;
          setSaving(true);
          await onSave(typed);
          setSaving(false);
        }}
      >
        <h2>{title}</h2>
        <TextInput
          autoFocus
          value={typed}
          aria-label={title}
          placeholder={traducir('Nombre del dispositivo')}
          onChange={({ target }) => setTyped(target.value)}
        />
        <div className={styles.actions}>
          <Button variant="quiet" onClick={onClose}>
            {traducir('Cancelar')}
          </Button>
          <Button type="submit" variant="primary" busy={isSaving}>
            {traducir('Guardar')}
          </Button>
        </div>
      </form>
    </DialogFrame>
  );
}
