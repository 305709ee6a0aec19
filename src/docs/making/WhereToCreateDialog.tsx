import { useMemo, useState } from 'react';
import { traducir } from '../../i18n';
import { useQuienesVen } from '../../items/seen';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { DialogoDeConfirmacion, GrupoDeOpciones } from '../../ui/kit';
import { type NewItem, useDocsActions, useDocsLists } from '../contexts';

interface WhereToCreateDialogProps {
  type: NewItem;
  /** The document that is open. */
  inside: Document;
  onClose: () => void;
}

/** Whether something new goes into the open document, or to the top. */
export function WhereToCreateDialog({ type, inside, onClose }: WhereToCreateDialogProps) {
  const { create } = useDocsActions();
  const [en, setEn] = useState<'hijo' | 'raiz'>('hijo');
  const { documents } = useDocsLists();
  const seen = useQuienesVen(
    useMemo(() => documentTree(documents).path(inside.id), [documents, inside.id]),
    type === 'canvas' ? 'canvas' : 'document',
  );
  const nombre = inside.name || traducir('Sin título');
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
      <GrupoDeOpciones
        etiqueta={traducir('Dónde crear')}
        ayuda={seen || undefined}
        valor={en}
        onCambiar={setEn}
        opciones={[
          { v: 'hijo', label: traducir('Adentro de «{{nombre}}»', { nombre }) },
          { v: 'raiz', label: traducir('En la raíz, sin documento padre') },
        ]}
      />
    </DialogoDeConfirmacion>
  );
}
