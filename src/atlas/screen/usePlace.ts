import { useMemo, useState } from 'react';
import type { RowId } from '../../backend/events';
import type { KnowledgeEntity } from '../../records/entity';
import type { AtlasActions, AtlasData, AtlasPlace } from '../contexts';

interface Place extends Pick<AtlasPlace, 'pestanaPedida' | 'wikiOpenId' | 'mode' | 'isListFolded'> {
  selectedId: string | null;
  /** The open entity as it was given, until the list has it: it may have been made a moment ago. */
  given: KnowledgeEntity | null;
  /** As the list last had the open one. */
  last: KnowledgeEntity | null;
  /** Where there is no room beside it, the list was asked for over what is open. */
  isListOver: boolean;
}

const AT_FIRST: Place = {
  selectedId: null,
  given: null,
  last: null,
  pestanaPedida: null,
  wikiOpenId: null,
  mode: 'detail',
  isListFolded: false,
  isListOver: false,
};

export interface PlaceActions
  extends Pick<
    AtlasActions,
    'onSelectEntity' | 'openWiki' | 'onAbrirGrafo' | 'showDetail' | 'toggleList' | 'unfoldList'
  > {
  go: (change: Partial<Place>) => void;
  /**
   * Another one in the place of an entity, or nobody, only where that entity is still open: nobody is
   * taken away from where they have gone meanwhile.
   */
  replaceSelected: (id: RowId, by: KnowledgeEntity | null) => void;
}

/** What is open in the atlas. Whoever is gone from it by now isn't open either. */
export function usePlace(
  { entityById, isFresh }: AtlasData,
  isNarrow: boolean,
): [AtlasPlace, PlaceActions] {
  const [place, setPlace] = useState(AT_FIRST);
  const actions = useMemo((): PlaceActions => {
    const go = (change: Partial<Place>) =>
      setPlace((now) => ({ ...now, isListOver: false, ...change }));
    return {
      go,
      onSelectEntity(entity, pestana) {
        const selectedId = entity && String(entity.id);
        const pestanaPedida = selectedId && pestana ? { entityId: selectedId, pestana } : null;
        go({
          selectedId,
          given: entity,
          pestanaPedida,
          wikiOpenId: null,
          ...(pestana && { mode: 'detail' }),
        });
      },
      openWiki(entity) {
        const wikiOpenId = entity && String(entity.id);
        go({
          wikiOpenId,
          ...(wikiOpenId && { pestanaPedida: { entityId: wikiOpenId, pestana: 'info' } }),
        });
      },
      onAbrirGrafo: () => go({ mode: 'graph', isListFolded: true }),
      showDetail: () => go({ mode: 'detail' }),
      toggleList: () =>
        setPlace((now) => ({
          ...now,
          isListFolded: !now.isListFolded,
          isListOver: !now.isListOver,
        })),
      unfoldList: () => setPlace((now) => ({ ...now, isListFolded: false, isListOver: true })),
      replaceSelected: (id, by) =>
        setPlace((now) =>
          now.selectedId === String(id)
            ? { ...now, selectedId: by && String(by.id), given: by }
            : now,
        ),
    };
  }, []);
  const { selectedId, given, last, pestanaPedida, wikiOpenId, mode, isListOver } = place;
  const listed = selectedId ? entityById.get(selectedId) : null;
  if (listed && (given || last !== listed)) setPlace({ ...place, given: null, last: listed });
  const selected = listed ?? given;
  const isGone = selectedId !== null && !selected && isFresh && String(last?.id) === selectedId;
  const gone = isGone ? last : null;
  const isSomethingOpen = selected !== null || mode === 'graph';
  const isListFolded = isNarrow ? isSomethingOpen && !isListOver : place.isListFolded;
  const shown = useMemo(
    () => ({ selected, gone, pestanaPedida, wikiOpenId, mode, isListFolded, isNarrow }),
    [selected, gone, pestanaPedida, wikiOpenId, mode, isListFolded, isNarrow],
  );
  return [shown, actions];
}
