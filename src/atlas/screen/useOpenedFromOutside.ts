import { useEffect, useEffectEvent } from 'react';
import { findEntity } from '../../entities/findEntity';
import { traducir } from '../../i18n';
import { avisar } from '../../ui/kit';
import type { AtlasData, AtlasPlace } from '../contexts';
import type { PlaceActions } from './usePlace';

/** What the screen around the atlas asks it to show. Each wish stays until it is taken. */
export interface Wanted {
  /** The name of an entity to open. */
  initialEntityName: string | null;
  onInitialEntityConsumed: () => void;
  pedido: { que: 'lista' | 'yo' | 'grafo' | 'ficha'; n: number } | null;
  onPedidoConsumido: () => void;
  /** What the atlas shows by now. */
  onVistaChange: (vista: 'atlas' | 'yo' | 'grafo') => void;
}

/** So long a name may still turn up. */
const PATIENCE = 8_000;
/** The same once the server has said whom there is. */
const PATIENCE_WITH_LIST = 2_000;

interface Section {
  data: AtlasData;
  place: AtlasPlace;
  ways: PlaceActions;
}

export function useOpenedFromOutside(wanted: Wanted, { data, place, ways }: Section) {
  const { initialEntityName: name, pedido, onVistaChange } = wanted;
  const { allEntities, estado, isFresh } = data;
  // Who can't be read may well be there.
  const isUnread = estado === 'fallo';

  const openByName = useEffectEvent(() => {
    const entity = findEntity(allEntities, { nombre: name });
    if (!entity) return false;
    ways.onSelectEntity(entity);
    wanted.onInitialEntityConsumed();
    return true;
  });
  const giveUp = useEffectEvent(() => {
    avisar(traducir('«{{n}}» ya no está en el Atlas.', { n: name ?? '' }), { tipo: 'info' });
    wanted.onInitialEntityConsumed();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: it may be among those that came since.
  useEffect(() => {
    if (!name || openByName() || isUnread) return;
    const timer = setTimeout(giveUp, isFresh ? PATIENCE_WITH_LIST : PATIENCE);
    return () => clearTimeout(timer);
  }, [name, allEntities, isFresh, isUnread]);

  const serve = useEffectEvent(() => {
    if (!pedido) return;
    if (pedido.que === 'ficha') ways.showDetail();
    else if (pedido.que !== 'yo') {
      const isGraph = pedido.que === 'grafo';
      // An address may name the graph and who is open in it.
      if (!isGraph || !name) ways.onSelectEntity(null);
      ways.go({ mode: isGraph ? 'graph' : 'detail', isListFolded: isGraph });
    } else {
      if (estado === 'cargando' || isUnread) return;
      const self = allEntities.find(({ es_yo }) => es_yo);
      if (self) {
        ways.onSelectEntity(self);
        ways.go({ mode: 'detail', isListFolded: true });
      }
    }
    wanted.onPedidoConsumido();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the person may not have been read yet.
  useEffect(() => serve(), [pedido, estado]);

  const vista = place.mode === 'graph' ? 'grafo' : place.selected?.es_yo ? 'yo' : 'atlas';
  useEffect(() => onVistaChange(vista), [vista, onVistaChange]);
}
