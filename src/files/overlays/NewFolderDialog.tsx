/*
 * Asks for a name and passes it, trimmed, to the action that creates a folder under the given
 * parent. The confirm button and the form's submission lead to the same function, so the check for
 * an empty name is made there too.
 */
import { FolderPlus } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { Field, TextInput } from '../../ui/Field';
import { MarcoDeModal } from '../../ui/kit';
import { useFilesActions } from '../contexts';

interface NewFolderDialogProps {
  /**
   * Null makes a folder that lies in no other.
   */
  parent: number | null;
  onClose: () => void;
}

export function NewFolderDialog({ parent, onClose }: NewFolderDialogProps) {
  const { createFolder } = useFilesActions();
  // Kept as typed. A single space already counts as unsaved text for the frame, yet leaves the
  // confirm button disabled.
  const [name, setName] = useState('');
  const create = () => {
    // Enter submits the form without going through the button, so its disabled state alone
    // wouldn't stop a blank name.
    if (name.trim() === '') return;
    // The dialog doesn't wait for the folder: it is gone before the creation begins, and "  Planos
    // " is sent as "Planos".
    onClose();
    createFolder(name.trim(), parent);
  };
  return (
    <MarcoDeModal
      Icono={FolderPlus}
      titulo={traducir('Nueva carpeta')}
      ancho="sm"
      sinGuardar={name !== ''}
      descartaConEscape
      onCerrar={onClose}
      pie={{
        confirmar: traducir('Crear'),
        onConfirmar: create,
        deshabilitado: name.trim() === '',
      }}
    >
      <form
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the page.
          event.preventDefault();
          create();
        }}
      >
        <Field label={traducir('Nombre de la nueva carpeta')}>
          <TextInput
            data-foco=""
            value={name}
            maxLength={200}
            onChange={({ target }) => setName(target.value)}
          />
        </Field>
      </form>
    </MarcoDeModal>
  );
}
