import { useMemo, useState } from 'react';
import type { AtlasActions, AtlasData, AtlasPlace } from '../contexts';

interface Place extends Omit<AtlasPlace, 'selected'> {
  selectedId: string | null;
}

const AT_FIRST: Place = {
  selectedId: null,
  pestanaPedida: null,
  mode: 'detail',
  isListFolded: false,
};

type PlaceActions = Pick<
  AtlasActions,
  'onSelectEntity' | 'onAbrirGrafo' | 'showDetail' | 'toggleList'
> & {
  go: (change: Partial<Place>) => void;
  /** Only where that entity is still the open one: nobody is taken away from somebody else's page. */
  replaceSelected: (id: string, by: string | null) => void;
};

/** What is open in the atlas. Whoever is gone from it by now isn't open either. */
export function usePlace({ entityById }: AtlasData): [AtlasPlace, PlaceActions] {
  const [place, setPlace] = useState(AT_FIRST);
  const actions = useMemo((): PlaceActions => {
    const go = (change: Partial<Place>) => setPlace((now) => ({ ...now, ...change }));
    return {
      go,
      onSelectEntity(entity, pestana) {
        const selectedId = entity && String(entity.id);
        go({
          selectedId,
          pestanaPedida: selectedId && pestana ? { entityId: selectedId, pestana } : null,
          ...(entity && { mode: 'detail' }),
        });
      },
      onAbrirGrafo: () => go({ mode: 'graph', isListFolded: true }),
      showDetail: () => go({ mode: 'detail' }),
      toggleList: () => setPlace((now) => ({ ...now, isListFolded: !now.isListFolded })),
      replaceSelected: (id, by) =>
        setPlace((now) => (now.selectedId === id ? { ...now, selectedId: by } : now)),
    };
  }, []);
  const { selectedId, pestanaPedida, mode, isListFolded } = place;
  const selected = (selectedId && entityById.get(selectedId)) || null;
  const shown = useMemo(
    () => ({ selected, pestanaPedida, mode, isListFolded }),
    [selected, pestanaPedida, mode, isListFolded],
  );
  return [shown, actions];
}
