/*
 * Asks for the address of a page and an optional title, and passes them to onSave. What was typed
 * goes through webAddressOf first, so onSave receives a complete http or https address. Success
 * closes the dialog; a failure keeps it open with the fields as they were and the reason under the
 * address. Enter in either field and the confirm button both lead to save.
 */
import { Link } from 'lucide-react';
import { type KeyboardEvent, useState } from 'react';
import type { PaginaDeClip } from '../../backend/calls/clips';
import { traducir } from '../../i18n';
import { Field, TextInput } from '../../ui/Field';
import { MarcoDeModal } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import styles from './extension.module.css';
import { webAddressOf } from './webAddress';

interface SaveUrlDialogProps {
  isOpen: boolean;
  onClose: () => void;
  /** Fails where the page couldn't be saved: the dialog then stays, with what was typed. */
  onSave: (page: PaginaDeClip) => Promise<unknown>;
}

/**
 * The inner component is mounted only while open, so its state is dropped on closing and each
 * opening starts with empty fields.
 */
export const SaveUrlDialog = ({ isOpen, ...dialog }: SaveUrlDialogProps) =>
  isOpen ? <Dialog {...dialog} /> : null;

function Dialog({ onClose, onSave }: Omit<SaveUrlDialogProps, 'isOpen'>) {
  const [typed, setTyped] = useState('');
  const [title, setTitle] = useState('');
  const [isSaving, setSaving] = useState(false);
  const [error, setError] = useState('');

  async function save() {
    // Enter doesn't go through the confirm button, so the checks for a blank address and a running
    // save are needed here as well.
    if (!typed.trim() || isSaving) return;
    const url = webAddressOf(typed);
    // Returns before isSaving is set, so the address can be corrected and sent again at once.
    if (!url) return setError(traducir('Eso no parece una dirección web.'));
    setSaving(true);
    setError('');
    try {
      const named = title.trim();
      // A title of blanks only is left out of the object altogether, not sent as an empty string.
      await onSave({ url, ...(named && { title: named }) });
      onClose();
    } catch (failure) {
      setError(textoDeError(failure, traducir('No se pudo guardar esa URL')));
      // Only a failure resets this. After a success it stays set, so another Enter before the
      // dialog is gone doesn't save twice.
      setSaving(false);
    }
  }
  const onKeyDown = (event: KeyboardEvent) => {
    // While an input method is composing, Enter confirms the characters being written and must not
    // send the form.
    if (event.key === 'Enter' && !event.nativeEvent.isComposing) void save();
  };

  return (
    <MarcoDeModal
      Icono={Link}
      titulo={traducir('Guardar una página')}
      bajada={traducir('Se descarga, se resume y se clasifica solo.')}
      sinGuardar={typed !== '' || title !== ''}
      descartaConEscape
      onCerrar={onClose}
      pie={{
        confirmar: traducir('Guardar'),
        onConfirmar: save,
        deshabilitado: !typed.trim(),
        cargando: isSaving,
      }}
    >
      <div className={styles.fields}>
        <Field label={traducir('Dirección')} error={error}>
          <TextInput
            data-foco=""
            inputMode="url"
            placeholder="https://…"
            autoComplete="off"
            spellCheck={false}
            value={typed}
            onKeyDown={onKeyDown}
            onChange={({ target }) => setTyped(target.value)}
          />
        </Field>
        <Field label={traducir('Título')}>
          <TextInput
            placeholder={traducir('Título (opcional — se saca solo de la página)')}
            value={title}
            onKeyDown={onKeyDown}
            onChange={({ target }) => setTitle(target.value)}
          />
        </Field>
      </div>
    </MarcoDeModal>
  );
}
