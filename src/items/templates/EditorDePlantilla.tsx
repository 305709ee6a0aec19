import { type ReactNode, useState } from 'react';
import { useUnsentForm } from '../../backend/typedText';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { TemplateDraft } from '../../records/ownTemplates';
import { TextArea, TextInput } from '../../ui/Field';
import { MarcoDeModal } from '../../ui/kit';
import styles from './templates.module.css';

export interface TextosDeEditor {
  nueva: string;
  editar: string;
  guardar: string;
  /** For one that exists, where it is said otherwise than usual. */
  guardarCambios?: string;
  /** Shown in the empty field of the name. */
  nombre: string;
}

/** A further text that a template holds beside its structure. */
export interface CampoDeInstruccion {
  explicacion: ReactNode;
  ejemplo: string;
}

interface EditorDePlantillaProps {
  draft: TemplateDraft;
  /** What the ids of its kind begin with. */
  prefijo: string;
  textos: TextosDeEditor;
  instruccion?: CampoDeInstruccion;
  lineas?: number | undefined;
  /** Answers whether it could be kept. */
  onSave: (draft: TemplateDraft) => Promise<boolean>;
  onClose: () => void;
}

/** The name and the structure of a template. */
export function EditorDePlantilla({
  draft,
  prefijo,
  textos,
  instruccion,
  lineas = 20,
  onSave,
  onClose,
}: EditorDePlantillaProps) {
  const { selectedWorkspaceId } = useWorkspace();
  const key = `plantilla_${selectedWorkspaceId}_${draft.id ?? prefijo}`;
  const { form: written, change, forget, isWritten } = useUnsentForm(key, draft);
  const [isSaving, setSaving] = useState(false);
  const write = (field: 'label' | 'structure' | 'instruction') => ({
    value: written[field] ?? '',
    onChange: ({ target }: { target: { value: string } }) => change({ [field]: target.value }),
  });

  async function save() {
    setSaving(true);
    if (await onSave(written)) forget();
    setSaving(false);
  }

  return (
    <MarcoDeModal
      ancho="2xl"
      titulo={draft.id ? textos.editar : textos.nueva}
      sinGuardar={isWritten}
      onCerrar={() => {
        forget();
        onClose();
      }}
      pie={{
        confirmar: draft.id
          ? (textos.guardarCambios ?? traducir('Guardar cambios'))
          : textos.guardar,
        deshabilitado: !written.label?.trim() || !written.structure?.trim(),
        cargando: isSaving,
        onConfirmar: save,
      }}
    >
      <div className={styles.form}>
        <TextInput
          data-foco=""
          aria-label={traducir('Nombre')}
          placeholder={textos.nombre}
          {...write('label')}
        />
        <p className={styles.help}>
          {traducir('Escribí la estructura con markdown:')} <b>#</b> {traducir('para el título,')}{' '}
          <b>##</b> {traducir('para secciones,')} <b>-</b>{' '}
          {traducir('para bullets. Entre corchetes va la indicación de qué poner en cada parte.')}
        </p>
        <TextArea
          rows={lineas}
          spellCheck={false}
          className={styles.structure}
          aria-label={traducir('Estructura')}
          {...write('structure')}
        />
        {instruccion && (
          <>
            <p className={styles.help}>
              <b>{traducir('Instrucción adicional')}</b> {instruccion.explicacion}
            </p>
            <TextArea
              rows={3}
              aria-label={traducir('Instrucción adicional')}
              placeholder={instruccion.ejemplo}
              {...write('instruction')}
            />
          </>
        )}
      </div>
    </MarcoDeModal>
  );
}
