import { Sparkles } from 'lucide-react';
import { useState } from 'react';
import type { GenerationOptions } from '../../backend/calls/writing';
import type { useUnsentForm } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { DEFAULT_DOC_KIND, DOC_GENERATION_KINDS, type DocKind } from '../../records/docTemplates';
import { Button } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { TextArea } from '../../ui/Field';
import { TarjetaDeOpcion } from '../templates';
import { DocTypes } from './DocTypes';
import styles from './rewrite.module.css';
import type { DocAi } from './useDocAi';
import { WorkspaceContextToggle } from './WorkspaceContextToggle';

/** How much there is in the document to write it from. */
export type ContextCounts = Record<'documentos' | 'recaps' | 'canvas' | 'archivos', number>;

type Included = 'includeDocs' | 'includeRecaps' | 'includeCanvas' | 'includeFiles';

const CONTEXT: [key: Included, label: string, count: keyof ContextCounts][] = [
  ['includeDocs', traducir('Documentos hijos'), 'documentos'],
  ['includeRecaps', traducir('Recaps'), 'recaps'],
  ['includeCanvas', traducir('Canvas'), 'canvas'],
  ['includeFiles', traducir('Archivos adjuntos (PDF, Word, Excel, CSV, imágenes)'), 'archivos'],
];

const DOC_LENGTHS = [
  { id: 'concise', label: traducir('Conciso'), words: traducir('~200 palabras') },
  { id: 'balanced', label: traducir('Balanceado'), words: traducir('~600 palabras') },
  { id: 'full', label: traducir('Completo'), words: traducir('Sin límite') },
] as const;

const FIRST_KIND = DOC_GENERATION_KINDS.find(({ id }) => id === DEFAULT_DOC_KIND) as DocKind;

const FIRST_CHOICE = {
  length: 'balanced' as GenerationOptions['length'],
  kind: FIRST_KIND,
  includeDocs: true,
  includeRecaps: true,
  includeCanvas: true,
  includeFiles: false,
};

export interface Wish {
  instruction: string | null;
}

interface GenerateFormProps {
  ai: DocAi;
  counts: ContextCounts;
  wish: ReturnType<typeof useUnsentForm<Wish>>;
  onClose: () => void;
}

/** What a document is to be written from, and how. */
export function GenerateForm({ ai, counts, wish, onClose }: GenerateFormProps) {
  const { rewriting, generating } = ai;
  const [choice, setChoice] = useState(FIRST_CHOICE);
  const change = (fields: Partial<typeof FIRST_CHOICE>) =>
    setChoice((current) => ({ ...current, ...fields }));
  const isBusy = generating.written !== null;

  /** The text that came with a kind gives way to that of the next one; what the person wrote stays. */
  const instruction = wish.form.instruction ?? choice.kind.instruction?.trim() ?? '';
  function choose(kind: DocKind) {
    if (!instruction.trim()) wish.forget();
    change({ kind });
  }

  function generate() {
    if (isBusy) return;
    const { kind, ...options } = choice;
    wish.forget();
    ai.handleGenerate({
      ...options,
      template: kind.custom ? 'custom' : kind.id,
      templateStructure: kind.structure ?? '',
      instruction: instruction.trim(),
      includeWorkspace: rewriting.useWorkspace,
    });
  }

  return (
    <>
      <h3 className={styles.heading}>{traducir('Contexto a incluir')}</h3>
      <div className={styles.switches}>
        {CONTEXT.map(([key, label, count]) => (
          <button
            key={key}
            type="button"
            aria-pressed={choice[key]}
            className={classes(styles.choice, choice[key] && styles.chosen)}
            onClick={() => change({ [key]: !choice[key] })}
          >
            {counts[count] > 0 && <b>{counts[count]}</b>} {label}
          </button>
        ))}
      </div>
      <WorkspaceContextToggle
        isOn={rewriting.useWorkspace}
        disabled={isBusy}
        onChange={rewriting.setUseWorkspace}
      />
      <h3 className={styles.heading}>{traducir('Extensión')}</h3>
      <div className={styles.lengths}>
        {DOC_LENGTHS.map(({ id, label, words }) => (
          <TarjetaDeOpcion
            key={id}
            titulo={label}
            ayuda={words}
            elegida={choice.length === id}
            onElegir={() => change({ length: id })}
          />
        ))}
      </div>
      <h3 className={styles.heading}>{traducir('Tipo')}</h3>
      <DocTypes selected={choice.kind.id} onSelect={choose} />
      <h3 className={styles.heading}>
        {traducir('Instrucción adicional')} <small>{traducir('(opcional)')}</small>
      </h3>
      <TextArea
        rows={2}
        aria-label={traducir('Instrucción adicional')}
        placeholder={traducir('Ej: Enfocate en los riesgos. Usá tono ejecutivo…')}
        disabled={isBusy}
        value={instruction}
        onChange={({ target }) => wish.change({ instruction: target.value })}
        onKeyDown={(event) => {
          if (event.key === 'Enter' && (event.metaKey || event.ctrlKey)) generate();
        }}
      />
      {generating.error && (
        <p role="alert" className={styles.error}>
          {generating.error}
        </p>
      )}
      <div className={styles.foot}>
        <Button onClick={onClose}>{traducir('Cancelar')}</Button>
        <Button variant="primary" busy={isBusy} icon={<Sparkles size={14} />} onClick={generate}>
          {isBusy ? traducir('Generando…') : traducir('Generar')}
        </Button>
      </div>
    </>
  );
}
