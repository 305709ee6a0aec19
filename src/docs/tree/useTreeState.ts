import { useEffect, useMemo, useState } from 'react';
import { nextSort, readSort } from '../../items/sorting/sorting';
import { readJson, readText, writeJson, writeText } from '../../platform/storage';
import { documentTree } from '../../records/documentTree';
import { toggledIn } from '../../records/toggled';
import type { DocsActions, DocsLists, DocsTreeState } from '../contexts';
import { type ItemToOpen, keyOf } from '../items';

const SORT_KEY = 'qv_doc_sort';
const expandedKey = (workspaceId: string) => `qv_doc_tree_expanded_${workspaceId}`;

function readExpanded(workspaceId: string): ReadonlySet<number> {
  const stored = readJson(expandedKey(workspaceId));
  return new Set(Array.isArray(stored) ? stored.map(Number) : []);
}

/** A copy of the set with these in it, or without the one that was. */
const including = <Value>(set: ReadonlySet<Value>, ...values: Value[]): ReadonlySet<Value> =>
  values.every((value) => set.has(value)) ? set : new Set([...set, ...values]);

type TreeActions = Pick<
  DocsActions,
  | 'handleDocSort'
  | 'toggleDocExpanded'
  | 'expand'
  | 'search'
  | 'toggleMultiSel'
  | 'clearMultiSel'
  | 'copy'
  | 'toggleRelated'
  | 'startNodeRename'
>;

/** How the tree looks now. */
export function useTreeState(workspaceId: string, openId: number | null, lists: DocsLists) {
  const [docSort, setSort] = useState(() => readSort(readText(SORT_KEY)));
  const [expandedDocIds, setExpanded] = useState(() => readExpanded(workspaceId));
  const [searchQuery, search] = useState('');
  const [multiSelected, setSelected] = useState<ReadonlySet<string>>(new Set());
  const [renamingNodeId, startNodeRename] = useState<number | null>(null);
  const [treeClip, copy] = useState<ItemToOpen | null>(null);
  const [relatedExpanded, setRelatedExpanded] = useState(false);
  useEffect(() => void writeText(SORT_KEY, docSort), [docSort]);
  useEffect(
    () => void writeJson(expandedKey(workspaceId), [...expandedDocIds]),
    [workspaceId, expandedDocIds],
  );

  // Whatever is opened shows in the tree.
  const isListed = openId !== null && lists.documents.some(({ id }) => id === openId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each that is opened.
  useEffect(() => {
    if (!isListed) return;
    const above = documentTree(lists.documents).path(openId).slice(0, -1);
    setExpanded((expanded) => including(expanded, ...above.map(({ id }) => id)));
  }, [openId, isListed]);

  const actions = useMemo(
    (): TreeActions => ({
      handleDocSort: (field) => setSort((sort) => nextSort(sort, field)),
      toggleDocExpanded: (id) => setExpanded((expanded) => toggledIn(expanded, id)),
      expand: (id) => id !== null && setExpanded((expanded) => including(expanded, id)),
      search,
      toggleMultiSel: (item) => setSelected((selected) => toggledIn(selected, keyOf(item))),
      clearMultiSel: () => setSelected((selected) => (selected.size > 0 ? new Set() : selected)),
      copy,
      toggleRelated: () => setRelatedExpanded((isOpen) => !isOpen),
      startNodeRename,
    }),
    [],
  );
  const state = useMemo(
    (): Omit<DocsTreeState, 'isUploading' | 'isListShown'> => ({
      docSort,
      expandedDocIds,
      searchQuery,
      multiSelected,
      renamingNodeId,
      treeClip,
      relatedExpanded,
    }),
    [
      docSort,
      expandedDocIds,
      searchQuery,
      multiSelected,
      renamingNodeId,
      treeClip,
      relatedExpanded,
    ],
  );
  return [state, actions] as const;
}
