import { FileText } from 'lucide-react';
import {
  type CSSProperties,
  type RefObject,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
} from 'react';
import { traducir } from '../../i18n';
import { esPunteroGrueso } from '../../platform/detect';
import { DragLabel } from '../../ui/drag';
import { EstadoVacio } from '../../ui/kit';
import { useVentana } from '../../ui/useVentana';
import { type Parent, useDocsHost, useDocsLists, useDocsTabs, useDocsTree } from '../contexts';
import { keyOf } from '../items';
import { isReferenced } from '../lists/references';
import { useDocTreeDrag } from './drag/useDocTreeDrag';
import { DocsItemContextMenu } from './menu/DocsItemContextMenu';
import { buildDocTree, itemOf, type TreeRow as Row } from './rows';
import styles from './Tree.module.css';
import { TreeRow } from './TreeRow';
import { useTreeControls } from './useTreeControls';

/** A finger needs more room. */
const ROW_HEIGHT = esPunteroGrueso() ? 40 : 28;
const ROWS = { '--row': `${ROW_HEIGHT}px` } as CSSProperties;
const keyOfRow = ({ key }: Row) => key;
const heightOfRow = () => ROW_HEIGHT;

interface TreeProps {
  /** What scrolls it. */
  area: RefObject<HTMLDivElement | null>;
  /** The document that files of the person's device are held over. */
  filesOver: Parent;
}

/** What lies in the workspace, document in document. */
export function Tree({ area, filesOver }: TreeProps) {
  const { canWrite } = useDocsHost();
  const lists = useDocsLists();
  const { openTabs, activeTab } = useDocsTabs();
  const { searchQuery, docSort, expandedDocIds, multiSelected, renamingNodeId } = useDocsTree();
  // Typing goes first; the rows follow.
  const query = useDeferredValue(searchQuery);
  const rows = useMemo(
    () => buildDocTree(lists, { docSort, expandedDocIds, searchQuery: query }),
    [lists, docSort, expandedDocIds, query],
  );
  const list = useRef<HTMLDivElement>(null);
  const { drawn, before, after } = useVentana(area, list, {
    entries: rows,
    keyOf: keyOfRow,
    heightOf: heightOfRow,
  });
  const reveal = (index: number) => {
    const scroller = area.current;
    if (!scroller || index < 0) return;
    const top = index * ROW_HEIGHT;
    if (top < scroller.scrollTop) scroller.scrollTop = top;
    const bottom = top + ROW_HEIGHT - scroller.clientHeight;
    if (bottom > scroller.scrollTop) scroller.scrollTop = bottom;
  };
  const drag = useDocTreeDrag(area);
  const controls = useTreeControls({ rows, reveal, drag });
  const { current, idOfRow, menu, closeMenu } = controls;

  const shown = activeTab && keyOf(activeTab);
  const place = rows.findIndex(({ key }) => key === shown);
  const revealShown = useEffectEvent(() => reveal(place));
  const isListed = place >= 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each that is opened.
  useEffect(() => revealShown(), [shown, isListed]);

  const tabs = new Set(openTabs.map(keyOf));
  const dragged = drag.drag?.row.key;
  const target = drag.drag?.target ?? (filesOver && { id: filesOver, position: 'inside' });
  return (
    <>
      <div
        ref={list}
        role="tree"
        aria-label={traducir('Documentos')}
        aria-multiselectable
        aria-activedescendant={current ? idOfRow(current) : undefined}
        tabIndex={0}
        className={styles.tree}
        style={ROWS}
        data-choosing={multiSelected.size > 0 || undefined}
        data-root-drop={target === 'root' || undefined}
        {...controls.hears}
      >
        <div style={{ height: before }} />
        {drawn.map((row) => {
          const { key, ...own } = row;
          const isDocument = row.type === 'document';
          const isTarget = isDocument && target && target !== 'root' && target.id === row.record.id;
          return (
            <TreeRow
              key={key}
              domId={idOfRow(key)}
              itemKey={key}
              query={query}
              {...own}
              isShown={key === shown}
              isChosen={multiSelected.has(key)}
              isCurrent={key === current}
              hasTab={tabs.has(key)}
              isReferenced={isReferenced(lists.refSets, itemOf(row))}
              isRenaming={isDocument && row.record.id === renamingNodeId}
              isDragged={key === dragged}
              drop={isTarget ? target.position : null}
            />
          );
        })}
        <div style={{ height: after }} />
      </div>
      {rows.length === 0 && (
        <div className={styles.empty}>
          <EstadoVacio
            compact={query !== ''}
            icon={<FileText size={query ? 20 : 28} strokeWidth={1.5} aria-hidden="true" />}
            title={traducir('Sin documentos')}
            subtitle={
              query || !canWrite ? undefined : traducir('Creá tu primer documento para empezar.')
            }
          />
        </div>
      )}
      {drag.drag && (
        <DragLabel ref={drag.label} name={itemOf(drag.drag.row).name || traducir('Sin título')} />
      )}
      <DocsItemContextMenu menu={menu} onClose={closeMenu} />
    </>
  );
}
