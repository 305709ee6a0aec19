/*
 * Puts the list together: the person's own row and the pinned ones at the top, then the window of
 * rows near what is seen, and one menu shared by them all. The listing supplies entities, search
 * and pins, `atlasRows` turns them into ordered rows with depths, and `useVentana` picks which to
 * draw and how much space to leave before and after. What a row reports comes back through a
 * single handler object. When no row is left, a notice stands in their place.
 */
import { Tag } from 'lucide-react';
import { useDeferredValue, useMemo, useRef, useState } from 'react';
import { AtlasStarterTagsCard, useAtlasStarterTags } from '../../daily/names';
import { traducir } from '../../i18n';
import type { ItemSort } from '../../items/sorting/sorting';
import { esPunteroGrueso } from '../../platform/detect';
import type { KnowledgeEntity } from '../../records/entity';
import { type Ancla, EstadoVacio, NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useLatest } from '../../ui/useLatest';
import { useVentana } from '../../ui/useVentana';
import { useAtlasActions, useAtlasData, useAtlasHost, useAtlasPlace } from '../contexts';
import { useSoltarEnEntidad } from '../dropping/useSoltarEnEntidad';
import { EntityRow, type RowHandlers } from './EntityRow';
import { EntityRowMenu } from './EntityRowMenu';
import styles from './EntityRows.module.css';
import { useListing } from './listing';
import { type AtlasRow, atlasRows } from './rows';

/** A finger needs more room. */
const ROW_HEIGHT = esPunteroGrueso() ? 40 : 28;
/**
 * Ids can be numbers or strings; as text they compare alike everywhere in the list.
 */
const keyOf = ({ entity }: AtlasRow) => String(entity.id);
/**
 * One height for all rows. The same figure goes to the stylesheet as --row, and the two have to
 * agree, or the empty space around the drawn rows no longer matches the rows it stands for.
 */
const heightOf = () => ROW_HEIGHT;

interface OpenMenu {
  entity: KnowledgeEntity;
  ancla: Ancla;
}

/** The person and what is pinned, then all the others: as many rows as are near what is seen. */
export function EntityRows({ sort }: { sort: ItemSort }) {
  const { workspaceId, canWrite } = useAtlasHost();
  const { allEntities, jerarquia } = useAtlasData();
  const { selected } = useAtlasPlace();
  const { onSelectEntity } = useAtlasActions();
  const { shown, search, typeFilter, fijadas, isFull, graphIds, ...listing } = useListing();
  // Typing goes first; the rows follow.
  const query = useDeferredValue(search);
  // Uses the deferred query, so a letter typed can be painted before a long list is worked out
  // again. The pins are turned into text because `atlasRows` looks them up by String(id).
  const rows = useMemo(() => {
    const pinned = new Set(fijadas.map(({ id }) => String(id)));
    return atlasRows(shown, jerarquia, { search: query, typeFilter, sort, pinned });
  }, [shown, jerarquia, query, typeFilter, sort, fijadas]);

  const scroller = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const { drawn, before, after } = useVentana(scroller, list, { entries: rows, keyOf, heightOf });

  // Null while closed. The entity is kept with the click's position, so one menu serves every row.
  const [menu, setMenu] = useState<OpenMenu | null>(null);
  const drop = useSoltarEnEntidad({ workspaceId, canWrite });
  // The toggle is a new function on every render. Reading it and the drop handlers through `now()`
  // at the moment of the event gives the current ones without making them dependencies.
  const now = useLatest({ ...drop, togglePin: listing.onToggleFijada });
  // Every memoised row gets this object. If it changed with each render, all drawn rows would be
  // drawn again on each letter or scroll.
  const on = useMemo(
    (): RowHandlers => ({
      select: (entity) => onSelectEntity(entity),
      menu: (entity, { clientX: x, clientY: y }) => setMenu({ entity, ancla: { x, y } }),
      togglePin: (entity) => now().togglePin(entity),
      encima: (event, entity) => now().encima(event, entity),
      soltar: (event, entity) => now().soltar(event, entity),
    }),
    [onSelectEntity, now],
  );

  // Looked up among all entities and not in `shown`, so no filter takes the person's own row away.
  const self = allEntities.find(({ es_yo }) => es_yo);
  const above = [...(self ? [self] : []), ...fijadas];
  // The one row that Tab stops at: the selected one if it is drawn, else the first above the list,
  // else the first drawn. A selected row that is scrolled out of the window has no element to
  // focus, and without the fallbacks Tab would find no row at all.
  const focusable =
    [...above, ...drawn.map(({ entity }) => entity)].find(({ id }) => id === selected?.id) ??
    above[0] ??
    drawn[0]?.entity;
  // Serves both the rows above and those in the window. While `graphIds` is null nothing is
  // dimmed, and the person's own row gets no drop mark.
  const drawRow = (entity: KnowledgeEntity, depth = 0, isPinned = false) => (
    <EntityRow
      key={entity.id}
      entity={entity}
      depth={depth}
      isPinned={isPinned}
      isFull={isFull}
      on={on}
      isSelected={entity.id === selected?.id}
      isFirst={entity === focusable}
      isDimmed={graphIds !== null && !graphIds.has(String(entity.id))}
      suelta={entity.es_yo ? undefined : drop.marcas(entity)}
    />
  );
  return (
    <div
      ref={scroller}
      className={styles.scroll}
      data-entity-rows=""
      style={{ '--row': `${ROW_HEIGHT}px` } as object}
    >
      {above.length > 0 && (
        <div className={styles.above}>
          {self && drawRow(self)}
          {fijadas.map((entity) => drawRow(entity, 0, true))}
        </div>
      )}
      <div ref={list}>
        <div style={{ height: before }} />
        {drawn.map(({ entity, depth }) => drawRow(entity, depth))}
        <div style={{ height: after }} />
      </div>
      {rows.length === 0 && <Nothing />}
      {drop.elemento}
      {menu && <EntityRowMenu {...menu} onClose={() => setMenu(null)} />}
    </div>
  );
}

/**
 * The order of the checks matters: loading and failure come first, as an empty list says nothing
 * about the atlas until it has been read. A search or filter that matches nothing ends here too.
 */
function Nothing() {
  const { workspaceId } = useAtlasHost();
  const { estado, recargar } = useAtlasData();
  const starter = useAtlasStarterTags(workspaceId);
  if (estado === 'cargando') return <Spinner label={traducir('Cargando Atlas…')} />;
  if (estado === 'fallo') {
    return <NoSePudoLeer texto={traducir('No se pudo leer el Atlas.')} onReintentar={recargar} />;
  }
  if (starter.tags.length > 0) return <AtlasStarterTagsCard starter={starter} />;
  return <EstadoVacio compact icon={<Tag size={20} />} title={traducir('Sin etiquetas')} />;
}
