import { Pencil, Plus, Trash2 } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { traducir } from '../../i18n';
import {
  DEFAULT_DOC_STRUCTURE,
  type DocKind,
  type DocTemplateDraft,
  MAX_CUSTOM_DOC_TEMPLATES,
  withDocTemplate,
} from '../../records/docTemplates';
import { classes } from '../../ui/classes';
import { DocTypeEditor } from './DocTypeEditor';
import styles from './rewrite.module.css';
import { useDocTemplates } from './useDocTemplates';

interface DocTypesProps {
  selected: string;
  onSelect: (kind: DocKind) => void;
}

/** The kinds of document to choose among; a workspace adds its own. */
export function DocTypes({ selected, onSelect }: DocTypesProps) {
  const { kinds, own, save } = useDocTemplates();
  const [draft, setDraft] = useState<DocTemplateDraft | null>(null);

  const edit = ({ id, label, structure, instruction }: Partial<DocKind>) =>
    setDraft({
      id,
      label: label ?? '',
      structure: structure || DEFAULT_DOC_STRUCTURE,
      instruction: instruction ?? '',
    });

  async function keep(written: DocTemplateDraft) {
    const saved = withDocTemplate(own, written);
    // What couldn't be kept stays open, with all that was written.
    if (!saved || !(await save(saved.list))) return;
    setDraft(null);
    const kind = saved.list.find(({ id }) => id === saved.id);
    if (kind) onSelect({ ...kind, custom: true });
  }

  function remove(kind: DocKind) {
    const [first] = kinds;
    if (kind.id === selected && first) onSelect(first);
    void save(own.filter(({ id }) => id !== kind.id));
  }

  return (
    <div className={styles.kinds}>
      {kinds.map((kind) => (
        <Kind
          key={kind.id}
          kind={kind}
          isSelected={kind.id === selected}
          onSelect={() => onSelect(kind)}
          onEdit={() => edit(kind)}
          onRemove={() => remove(kind)}
        />
      ))}
      {own.length < MAX_CUSTOM_DOC_TEMPLATES && (
        <button
          type="button"
          className={classes(styles.kind, styles.newKind)}
          onClick={() => edit({})}
        >
          <strong>
            <Plus size={13} /> {traducir('Nuevo tipo')}
          </strong>
          <span className={styles.help}>{traducir('Escribí tu propia estructura.')}</span>
        </button>
      )}
      {draft && <DocTypeEditor draft={draft} onSave={keep} onClose={() => setDraft(null)} />}
    </div>
  );
}

interface KindProps {
  kind: DocKind;
  isSelected: boolean;
  onSelect: () => void;
  onEdit: () => void;
  onRemove: () => void;
}

function Kind({ kind, isSelected, onSelect, onEdit, onRemove }: KindProps) {
  const { custom, emoji, label, description } = kind;
  const about = description ?? 'Tipo propio de este workspace.';
  return (
    <div className={styles.kindBox}>
      <button
        type="button"
        aria-pressed={isSelected}
        className={classes(styles.kind, isSelected && styles.chosen)}
        onClick={onSelect}
      >
        <strong>
          <span aria-hidden="true">{emoji}</span> <span>{custom ? label : traducir(label)}</span>
        </strong>
        <span className={styles.help}>{traducir(about)}</span>
      </button>
      {custom && (
        <span className={styles.kindTools}>
          <Tool label={traducir('Editar tipo')} onClick={onEdit}>
            <Pencil size={12} />
          </Tool>
          <Tool label={traducir('Eliminar tipo')} onClick={onRemove}>
            <Trash2 size={12} />
          </Tool>
        </span>
      )}
    </div>
  );
}

interface ToolProps {
  label: string;
  onClick: () => void;
  children: ReactNode;
}

const Tool = ({ label, ...button }: ToolProps) => (
  <button type="button" title={label} aria-label={label} className={styles.kindTool} {...button} />
);
