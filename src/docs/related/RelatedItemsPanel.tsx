import {
  AudioLines,
  ChevronDown,
  FileText,
  Link2,
  type LucideIcon,
  Paperclip,
  Shapes,
} from 'lucide-react';
import { useState } from 'react';
import type { RichTextEditorHandle } from '../../editor';
import { traducir } from '../../i18n';
import type { Referable } from '../../items/references';
import type { Document } from '../../records/document';
import { useDocsActions, useDocsTree } from '../contexts';
import { useDocFiles } from '../lists/useDocFiles';
import { DocsItemContextMenu, type TreeCtx } from '../tree/menu/DocsItemContextMenu';
import { RelatedChip, WrittenChip } from './RelatedChip';
import styles from './RelatedItemsPanel.module.css';
import { type Related, useRelated } from './useRelated';

interface RelatedItemsPanelProps {
  document: Document;
  /** Null until the text stands there. */
  editor: RichTextEditorHandle | null;
  canEdit: boolean;
}

interface Group {
  key: keyof Omit<Related, 'leave'>;
  label: () => string;
  title?: () => string;
  Icono: LucideIcon;
}

const GROUPS: readonly Group[] = [
  { key: 'documents', label: () => traducir('Documentos'), Icono: FileText },
  { key: 'recaps', label: () => 'Recaps', Icono: AudioLines },
  {
    key: 'written',
    label: () => traducir('Escrito en'),
    Icono: AudioLines,
    title: () => traducir('Se editó mientras se grababan estas reuniones, y habla de lo mismo'),
  },
  { key: 'canvases', label: () => 'Canvas', Icono: Shapes },
  { key: 'files', label: () => traducir('Archivos'), Icono: Paperclip },
];

/** What hangs from the open document: folded to its counts, or with everything at hand. */
export function RelatedItemsPanel({ document, editor, canEdit }: RelatedItemsPanelProps) {
  const { relatedExpanded } = useDocsTree();
  const { toggleRelated } = useDocsActions();
  const files = useDocFiles(document, editor);
  const related = useRelated(document, files);
  const [menu, setMenu] = useState<TreeCtx | null>(null);
  const groups = GROUPS.filter(({ key }) => related[key].length > 0);
  if (groups.length === 0) return null;

  const chip = (item: Referable) => (
    <RelatedChip
      key={item.record.id}
      item={item}
      inside={document.id}
      canEdit={canEdit}
      onMenu={(ancla) => setMenu({ row: item, ancla })}
    />
  );
  return (
    <section className={styles.panel}>
      <button
        type="button"
        className={styles.strip}
        aria-expanded={relatedExpanded}
        onClick={toggleRelated}
      >
        <Link2 size={13} aria-hidden="true" />
        {traducir('Relacionados')}
        {groups.map(({ key, label, Icono }) => (
          <span key={key} className={styles.count} title={label()}>
            <Icono size={12} aria-hidden="true" />
            {related[key].length}
          </span>
        ))}
        <ChevronDown size={14} aria-hidden="true" className={styles.chevron} />
      </button>
      {relatedExpanded && (
        <dl className={styles.groups}>
          {groups.map(({ key, label, title, Icono }) => (
            <div key={key}>
              <dt title={title?.()}>
                <Icono size={13} aria-hidden="true" />
                {label()}
              </dt>
              <dd>
                {key === 'written'
                  ? related.written.map((recap) => (
                      <WrittenChip
                        key={recap.id}
                        recap={recap}
                        onLeave={canEdit ? () => void related.leave(recap) : undefined}
                      />
                    ))
                  : related[key].map(chip)}
              </dd>
            </div>
          ))}
        </dl>
      )}
      <DocsItemContextMenu menu={menu} onClose={() => setMenu(null)} />
    </section>
  );
}
