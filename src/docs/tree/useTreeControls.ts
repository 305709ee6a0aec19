import { type KeyboardEvent, type MouseEvent, type PointerEvent, useId, useState } from 'react';
import type { Ancla } from '../../ui/kit';
import { isTextEntry } from '../../ui/textEntry';
import { useDocsActions, useDocsHost, useDocsTabs, useDocsTree } from '../contexts';
import { focusOpenText } from '../document/focusOpenText';
import { keyOf } from '../items';
import { useShowItem } from '../tabs/useShowItem';
import type { useDocTreeDrag } from './drag/useDocTreeDrag';
import type { TreeCtx } from './menu/DocsItemContextMenu';
import { itemOf, type TreeRow } from './rows';

interface Options {
  rows: readonly TreeRow[];
  /** Scrolls a row into sight. */
  reveal: (index: number) => void;
  drag: ReturnType<typeof useDocTreeDrag>;
}

/** What pointer and keys do in the tree. It hears them for all its rows, and keeps the focus itself. */
export function useTreeControls({ rows, reveal, drag }: Options) {
  const actions = useDocsActions();
  const { activeTab } = useDocsTabs();
  const { multiSelected } = useDocsTree();
  const { workspaceId, canWrite } = useDocsHost();
  const show = useShowItem();
  const [visited, setVisited] = useState<{ key: string; shown: string | null } | null>(null);
  const [menu, setMenu] = useState<TreeCtx | null>(null);
  const prefix = useId();
  const idOfRow = (key: string) => prefix + key;

  // Whatever is opened meanwhile is where the keys go on from.
  const shown = activeTab && keyOf(activeTab);
  const visit = (key: string) => setVisited({ key, shown });
  const wanted = visited?.shown === shown ? visited.key : shown;
  const at = rows.findIndex(({ key }) => key === wanted);
  const current = rows[at] ?? rows[0];

  const rowAt = (target: EventTarget) => {
    const key = target instanceof Element && target.closest<HTMLElement>('[data-key]')?.dataset.key;
    return rows.find((row) => row.key === key);
  };
  const go = (index: number) => {
    const row = rows[index];
    if (!row) return;
    visit(row.key);
    reveal(index);
  };
  const openMenu = (row: TreeRow, ancla: Ancla) => {
    visit(row.key);
    setMenu({ row, ancla });
  };
  const isOnExpander = (target: EventTarget) =>
    target instanceof Element && target.closest('[data-expander]') !== null;
  /** Together they can only be deleted, which nobody does to what others share. */
  const toggleChosen = (row: TreeRow) => {
    if (canWrite && row.record.workspace_id === workspaceId) actions.toggleMultiSel(itemOf(row));
  };
  const toggle = (row: TreeRow) => {
    if (row.type === 'document' && row.isExpanded !== null)
      actions.toggleDocExpanded(row.record.id);
  };

  function walk(key: string): boolean {
    if (!current) return false;
    const index = rows.indexOf(current);
    if (key === 'ArrowRight') {
      if (current.isExpanded === false) toggle(current);
      else if (current.isExpanded) go(index + 1);
      return true;
    }
    if (key === 'ArrowLeft') {
      if (current.isExpanded) toggle(current);
      else go(rows.findLastIndex(({ depth }, each) => each < index && depth < current.depth));
      return true;
    }
    const goal = { ArrowDown: index + 1, ArrowUp: index - 1, Home: 0, End: rows.length - 1 }[key];
    if (goal !== undefined) go(goal);
    return goal !== undefined;
  }

  /** With Shift, rows are chosen on the way, and let go of on the way back. */
  function choose({ key }: KeyboardEvent, row: TreeRow): boolean {
    const step = { ArrowDown: 1, ArrowUp: -1 }[key];
    if (!step) return false;
    const next = rows[rows.indexOf(row) + step];
    if (!next) return true;
    const [isChosen, isNextChosen] = [row, next].map((each) => multiSelected.has(each.key));
    if (isChosen === isNextChosen) toggleChosen(row);
    if (!isNextChosen) toggleChosen(next);
    go(rows.indexOf(next));
    return true;
  }

  function act({ key }: KeyboardEvent, row: TreeRow): boolean {
    // What is shown already is gone into.
    if (key === 'Enter' && row.key === shown && focusOpenText()) return true;
    if (key === 'Enter' || key === ' ') show(itemOf(row), 'place');
    else if (key === 'F2' && row.type === 'document') actions.startNodeRename(row.record.id);
    else if (key === 'Escape') actions.clearMultiSel();
    else return false;
    return true;
  }

  return {
    current: current?.key,
    idOfRow,
    menu,
    closeMenu: () => setMenu(null),
    hears: {
      onPointerDown(event: PointerEvent) {
        const row = rowAt(event.target);
        if (!row || event.button !== 0 || !event.isPrimary) return;
        if (isOnExpander(event.target) || isTextEntry(event.target as Element)) return;
        drag.start(event, row, (place) => openMenu(row, place));
      },
      onClick(event: MouseEvent) {
        const row = rowAt(event.target);
        if (!row || isTextEntry(event.target as Element)) return;
        visit(row.key);
        if (isOnExpander(event.target)) return toggle(row);
        if (event.metaKey || event.ctrlKey) return toggleChosen(row);
        actions.clearMultiSel();
        show(itemOf(row), event.detail > 1 ? 'own' : 'place');
      },
      onContextMenu(event: MouseEvent) {
        const isByKey = event.button !== 2;
        const row = rowAt(event.target) ?? (isByKey ? current : undefined);
        if (!row || isTextEntry(event.target as Element)) return;
        event.preventDefault();
        // A finger that is held may still drag: its menu opens when it is lifted.
        if ((event.nativeEvent as globalThis.PointerEvent).pointerType === 'touch') return;
        const element = isByKey && document.getElementById(idOfRow(row.key));
        openMenu(
          row,
          element ? element.getBoundingClientRect() : { x: event.clientX, y: event.clientY },
        );
      },
      onKeyDown(event: KeyboardEvent) {
        const { altKey, ctrlKey, metaKey, target } = event;
        if (!current || altKey || ctrlKey || metaKey || isTextEntry(target as Element)) return;
        const isDone = event.shiftKey
          ? choose(event, current)
          : walk(event.key) || act(event, current);
        if (isDone) event.preventDefault();
      },
    },
  };
}
