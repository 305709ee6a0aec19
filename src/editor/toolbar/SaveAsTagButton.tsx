import { useBlockNoteEditor, useEditorState } from '@blocknote/react';
import { Tag, X } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { oneLine } from '../../records/oneLine';
import type { RichTextEditorProps } from '../types';
import { ToolButton } from './ToolButton';

const KINDS = [
  { id: 'person', label: traducir('Persona'), color: '#1C82FF' },
  { id: 'project', label: traducir('Proyecto'), color: '#10b981' },
  { id: 'organization', label: traducir('Organización'), color: '#f59e0b' },
  { id: 'entity', label: traducir('Etiqueta'), color: '#6b7280' },
] as const;

interface SaveAsTagButtonProps {
  onAddEntity: NonNullable<RichTextEditorProps['onAddEntity']>;
}

/** Gives the selected words a place in the atlas, as what the person chooses. */
export function SaveAsTagButton({ onAddEntity }: SaveAsTagButtonProps) {
  const editor = useBlockNoteEditor();
  const selected = useEditorState({
    editor,
    selector: ({ editor }) => {
      const { doc, selection } = editor.prosemirrorState;
      return oneLine(doc.textBetween(selection.from, selection.to, ' ', ' '));
    },
  });
  const [name, setName] = useState<string | null>(null);

  if (name === null) {
    const label = selected
      ? traducir('Guardar "{{texto}}" como etiqueta', { texto: shortened(selected) })
      : traducir('Seleccioná texto para crear etiqueta');
    return (
      <ToolButton label={label} isIdle={!selected} onClick={() => setName(selected)}>
        <Tag size={15} />
      </ToolButton>
    );
  }
  return (
    <>
      {KINDS.map(({ id, label, color }) => (
        <ToolButton
          key={id}
          label={traducir('Guardar como {{tipo}}', { tipo: label })}
          color={color}
          onClick={() => {
            onAddEntity({ name, type: id });
            setName(null);
          }}
        >
          + {label}
        </ToolButton>
      ))}
      <ToolButton label={traducir('Cancelar')} onClick={() => setName(null)}>
        <X size={15} />
      </ToolButton>
    </>
  );
}

const shortened = (text: string) => (text.length > 18 ? `${text.slice(0, 18)}…` : text);
