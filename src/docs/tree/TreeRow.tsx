import { ChevronRight, Eye, Link2, Pencil } from 'lucide-react';
import { type CSSProperties, memo } from 'react';
import { traducir } from '../../i18n';
import { lookOfArtifact, originOf } from '../../items/artifact';
import { SiteIcon } from '../../items/clip/SiteIcon';
import { clipSourceLabel } from '../../items/clip/texts';
import { LOOKS } from '../../items/looks';
import type { Referable } from '../../items/references';
import type { Document } from '../../records/document';
import { DragHandleIcon } from '../../ui/drag';
import { HighlightMatch } from '../../ui/HighlightMatch';
import { useDocsActions } from '../contexts';
import { InlineRename } from '../InlineRename';
import { isNameOfNew } from '../making/names';
import type { DropPosition } from './drag/place';
import { nameOfItem, type TreeItem } from './rows';
import styles from './TreeRow.module.css';

export type TreeRowProps = TreeItem & {
  depth: number;
  isExpanded: boolean | null;
  domId: string;
  itemKey: string;
  /** What the tree is searched for. */
  query: string;
  isShown: boolean;
  isChosen: boolean;
  isCurrent: boolean;
  hasTab: boolean;
  isReferenced: boolean;
  isRenaming: boolean;
  isDragged: boolean;
  drop: DropPosition | null;
};

/**
 * One row of the tree, which is drawn again only when something of its own changes. The tree itself hears
 * the pointer and the keys, and finds the item by `data-key`.
 */
export const TreeRow = memo((props: TreeRowProps) => {
  const { type, record, itemKey, depth, isExpanded, isShown, isReferenced } = props;
  const { startNodeRename } = useDocsActions();
  const { Icono, color } = type === 'artifact' ? lookOfArtifact(record) : LOOKS[type];
  const name = nameOfItem(props);
  return (
    // biome-ignore lint/a11y/useFocusableInteractive: the tree has the focus, and names the row that is meant.
    <div
      id={props.domId}
      role="treeitem"
      aria-level={depth + 1}
      aria-expanded={isExpanded ?? undefined}
      aria-selected={isShown || props.isChosen}
      className={styles.row}
      style={{ '--depth': depth, '--kind': color } as CSSProperties}
      title={titleOf(props, isReferenced)}
      data-key={itemKey}
      data-doc-id={type === 'document' ? record.id : undefined}
      data-shown={isShown || undefined}
      data-chosen={props.isChosen || undefined}
      data-current={props.isCurrent || undefined}
      data-loose={(type === 'file' && !isReferenced) || undefined}
      data-dragged={props.isDragged || undefined}
      data-drop={props.drop ?? undefined}
    >
      <span className={styles.grip}>
        <DragHandleIcon size={9} />
      </span>
      <span className={styles.expander} data-expander={isExpanded === null ? undefined : ''}>
        {isExpanded !== null && <ChevronRight size={12} data-open={isExpanded || undefined} />}
      </span>
      <span className={styles.kind}>
        {type === 'clip' ? (
          <SiteIcon clip={record} size={12}>
            <Icono size={14} aria-hidden="true" />
          </SiteIcon>
        ) : (
          <Icono size={14} aria-hidden="true" />
        )}
      </span>
      {props.isRenaming ? (
        <InlineRename
          item={{ type, id: record.id }}
          name={isNameOfNew(name) ? '' : name}
          onEnd={() => startNodeRename(null)}
        />
      ) : (
        <span className={styles.name}>
          {name ? (
            <HighlightMatch text={name} query={type === 'document' ? props.query : ''} />
          ) : (
            traducir('Sin título')
          )}
        </span>
      )}
      {type === 'clip' && <small className={styles.source}>{clipSourceLabel(record)}</small>}
      {type === 'artifact' && <small className={styles.source}>v{record.version_actual}</small>}
      {type === 'document' && record.shared && <SharedBadge document={record} />}
      {isReferenced && (
        <span className={styles.referenced} title={referencedAs(type)}>
          <Link2 size={9} />
        </span>
      )}
      {/* An artifact's also tells where it comes from. */}
      {(props.hasTab || type === 'artifact') && (
        <span className={styles.tab} data-type={type} data-open={props.hasTab || undefined} />
      )}
    </div>
  );
});

const REFERENCED: Record<Referable['type'], () => string> = {
  document: () => traducir('Este documento está referenciado en el contenido de otro'),
  recap: () => traducir('Este recap está referenciado en el contenido de un documento'),
  canvas: () => traducir('Este canvas está referenciado en el contenido de un documento'),
  file: () => traducir('Usado en el contenido de un documento'),
};

const referencedAs = (type: TreeItem['type']) =>
  type === 'clip' || type === 'artifact' ? undefined : REFERENCED[type]();

/** A name may be cut; of a file it counts more whether a text needs it. */
function titleOf(item: TreeItem, isReferenced: boolean): string {
  const { type, record } = item;
  const name = nameOfItem(item);
  if (type === 'clip') return record.url || name;
  if (type === 'artifact') {
    return [name, originOf(record.origen).etiqueta, `v${record.version_actual}`].join(' · ');
  }
  if (type !== 'file') return name;
  return isReferenced ? REFERENCED.file() : traducir('No está referenciado en ningún contenido');
}

/** How a document that somebody shares reached the person. */
function SharedBadge({ document }: { document: Document }) {
  const canOnlyRead = document.shared_permission === 'view';
  const icon = canOnlyRead ? <Eye size={9} /> : <Pencil size={9} />;
  if (!document.is_shared_root) {
    return (
      <span className={styles.shared} title={traducir('Parte de un documento compartido conmigo')}>
        {icon}
      </span>
    );
  }
  return (
    <span
      className={`${styles.shared} ${styles.pill}`}
      title={
        canOnlyRead
          ? traducir('Compartido conmigo (solo lectura)')
          : traducir('Compartido conmigo (puedo editar)')
      }
    >
      {icon}
      {canOnlyRead ? traducir('VER') : traducir('COMPARTIDO')}
    </span>
  );
}
