import { useState } from 'react';
import { traducir } from '../../i18n';
import type { DocTemplateDraft } from '../../records/docTemplates';
import { TextArea, TextInput } from '../../ui/Field';
import { MarcoDeModal } from '../../ui/kit';
import styles from './rewrite.module.css';

interface DocTypeEditorProps {
  draft: DocTemplateDraft;
  /** Answers when it is kept, or that it couldn't be. */
  onSave: (draft: DocTemplateDraft) => Promise<unknown>;
  onClose: () => void;
}

/** The name, the structure and the tone of a kind of document. */
export function DocTypeEditor({ draft, onSave, onClose }: DocTypeEditorProps) {
  const [{ id, label, structure, instruction }, setWritten] = useState(draft);
  const [isSaving, setSaving] = useState(false);
  const write = (field: 'label' | 'structure' | 'instruction') => ({
    value: { label, structure, instruction }[field],
    onChange: ({ target }: { target: { value: string } }) =>
      setWritten((current) => ({ ...current, [field]: target.value })),
  });

  async function save() {
    setSaving(true);
    await onSave({ id, label, structure, instruction });
    setSaving(false);
  }

  return (
    <MarcoDeModal
      ancho="2xl"
      titulo={id ? traducir('Editar tipo de documento') : traducir('Nuevo tipo de documento')}
      onCerrar={onClose}
      pie={{
        confirmar: id ? traducir('Guardar cambios') : traducir('Guardar tipo'),
        deshabilitado: !label.trim() || !structure.trim(),
        cargando: isSaving,
        onConfirmar: save,
      }}
    >
      <div className={styles.form}>
        <TextInput
          data-foco=""
          aria-label={traducir('Nombre')}
          placeholder={traducir('Nombre — ej: Informe para el cliente')}
          {...write('label')}
        />
        <p className={styles.help}>
          {traducir('Escribí la estructura con markdown:')} <b>#</b> {traducir('para el título,')}{' '}
          <b>##</b> {traducir('para secciones,')} <b>-</b>{' '}
          {traducir('para bullets. Entre corchetes va la indicación de qué poner en cada parte.')}
        </p>
        <TextArea
          rows={16}
          spellCheck={false}
          className={styles.structure}
          aria-label={traducir('Estructura')}
          {...write('structure')}
        />
        <p className={styles.help}>
          <b>{traducir('Instrucción adicional')}</b>{' '}
          {traducir(
            '— se precarga en el campo de abajo al elegir este tipo, y la podés editar antes de generar. Es el tono y el foco; la estructura ya está arriba.',
          )}
        </p>
        <TextArea
          rows={3}
          aria-label={traducir('Instrucción adicional')}
          placeholder={traducir(
            'Ej: Tono ejecutivo. Enfocate en riesgos y en lo que bloquea. Nada de relato cronológico.',
          )}
          {...write('instruction')}
        />
      </div>
    </MarcoDeModal>
  );
}
