import { useState } from 'react';
import { traducir } from '../../i18n';
import type { Document } from '../../records/document';
import { DialogoDeConfirmacion } from '../../ui/kit';
import { type NewItem, useDocsActions } from '../contexts';
import { NewPlace, type Place } from './NewPlace';

interface WhereToCreateDialogProps {
  type: NewItem;
  /** The document that is open. */
  inside: Document;
  onClose: () => void;
}

/** Whether something new goes into the open document, or to the top. */
export function WhereToCreateDialog({ type, inside, onClose }: WhereToCreateDialogProps) {
  const { create } = useDocsActions();
  // What somebody makes is their own, unless they want it in what others share.
  const [en, setEn] = useState<Place>(inside.shared ? 'raiz' : 'hijo');
  return (
    <DialogoDeConfirmacion
      isOpen
      tone="info"
      title={
        type === 'canvas'
          ? traducir('¿Dónde va el canvas nuevo?')
          : traducir('¿Dónde va el documento nuevo?')
      }
      message={traducir(
        'Tenés un documento abierto. Elegí si lo nuevo queda adentro de ese o suelto en la raíz.',
      )}
      confirmLabel={traducir('Crear')}
      onCancel={onClose}
      onConfirm={() => {
        onClose();
        void create(type, en === 'hijo' ? inside.id : null, { isTold: true });
      }}
    >
      <NewPlace type={type} inside={inside} place={en} onChange={setEn} />
    </DialogoDeConfirmacion>
  );
}
