import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { toggledIn } from '../../records/toggled';
import type { FilesActions } from '../contexts';
import type { RowKind } from '../items/rowKind';
import type { Sort, View } from '../items/visibleItems';

type LookActions = Pick<
  FilesActions,
  'look' | 'expand' | 'toggleExpanded' | 'choose' | 'startRename'
> & { setNewest: (folder: number) => void };

/** What of the workspace is shown, and how. Nothing of it is kept once the section is gone. */
export function useFilesLook(folders: readonly Document[], areRead: boolean) {
  const [wanted, setView] = useState<View>('all');
  const [search, setSearch] = useState('');
  const [sort, setSort] = useState<Sort>({ key: 'date', isDown: true });
  const [kind, setKind] = useState<RowKind | null>(null);
  const [layout, setLayout] = useState<'grid' | 'list'>('grid');
  const [expanded, setExpanded] = useState<ReadonlySet<number>>(new Set());
  const [chosen, setChosen] = useState<ReadonlySet<number>>(new Set());
  const [newest, setNewest] = useState<number | null>(null);
  const [renaming, setRenaming] = useState<string | null>(null);

  const tree = useMemo(() => documentTree(folders), [folders]);
  // Whoever is in a folder that is gone sees all there is.
  const isGone = typeof wanted === 'number' && areRead && !tree.get(wanted);
  const view = isGone ? 'all' : wanted;

  // A new folder shows in the tree, however deep it lies.
  const known = useRef<ReadonlySet<number> | null>(null);
  const openWayToNew = useEffectEvent(() => {
    const before = known.current;
    known.current = new Set(folders.map(({ id }) => id));
    if (!before || before.size === 0) return;
    const added = folders.filter(({ id }) => !before.has(id));
    const way = added.flatMap(({ id }) => tree.path(id).slice(0, -1));
    if (way.length > 0) setExpanded((all) => new Set([...all, ...way.map(({ id }) => id)]));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another list.
  useEffect(() => openWayToNew(), [folders]);

  const actions = useMemo(
    (): LookActions => ({
      look: setView,
      expand: (id) => setExpanded((all) => new Set(all).add(id)),
      toggleExpanded: (id) => setExpanded((all) => toggledIn(all, id)),
      choose: (id) => setChosen((all) => (id === null ? new Set() : toggledIn(all, id))),
      startRename: setRenaming,
      setNewest,
    }),
    [],
  );
  const look = {
    view,
    search,
    setSearch,
    sort,
    setSort,
    kind,
    setKind,
    layout,
    setLayout,
    expanded,
    chosen,
    renaming,
    /** The folder that the person made last. */
    newest,
    /** The folder that is open, into which something new goes. */
    folder: typeof view === 'number' ? view : null,
    path: typeof view === 'number' ? tree.path(view) : [],
  };
  return [look, actions] as const;
}

export type FilesLook = ReturnType<typeof useFilesLook>[0];
