import { type KeyboardEvent, type RefObject, useId, useRef, useState } from 'react';
import { ENTITIES, useRows } from '../../backend/lists';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { indexByKey } from '../../ui/arrowKeys';
import { useDialogFocus } from '../../ui/dialogFocus';
import { windowSize } from '../../ui/floating';
import type { Ancla } from '../../ui/kit';
import { type RectDeAncla, sinZoom } from '../../ui/kit/menu/placement';
import { useAnchor } from '../../ui/kit/menu/useAnchor';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { SearchField } from '../../ui/SearchField';
import styles from './ElegirEntidad.module.css';
import { FilaDeEntidad } from './FilaDeEntidad';
import { TIPOS_DEL_SELECTOR, type TipoDeSelector } from './kinds';
import { esExactamente } from './matching';
import { type FilaDelSelector, filaInicial, filasDelSelector } from './rows';
import { useCrearEntidad } from './useCrearEntidad';
import { useEntidadesProbables } from './useEntidadesProbables';
import { type ContextoDeSugerencias, useEntitySuggestions } from './useEntitySuggestions';

export interface ElegirEntidadProps {
  tipo?: TipoDeSelector;
  /** Whose atlas is offered, and where a new name goes. */
  workspaceId: string | null;
  /** What can be chosen, in place of the atlas. */
  opciones?: readonly KnowledgeEntity[];
  /** The ids of those that are not offered. */
  sin?: readonly (number | string)[];
  /** Said to whoever types the name of one of those. */
  textoDeSin?: string;
  /** How often each appears together with what it is chosen for, by its id: the most often comes first. */
  juntas?: ReadonlyMap<string, number>;
  /** Stands in the empty field. */
  buscar?: string;
  /** The id of the present choice; given at all, even as null, nobody can be chosen too. */
  actual?: number | string | null;
  /** The item that is being linked, for a guess at what it is about. */
  contexto?: ContextoDeSugerencias | null;
  /** What was pressed, or where. */
  ancla: Ancla;
  /** The button that opened it, where another press on it closes it. */
  boton?: RefObject<Element | null>;
  /** Leads back to what was asked before. */
  volver?: { label: string; onClick: () => void } | null;
  onElegir: (entidad: KnowledgeEntity | null) => void;
  onCerrar: () => void;
}

const WIDTH = 248;
const HEIGHT = 320;
const MARGIN = 8;

/**
 * Chooses somebody or something of the atlas for an item. What nobody had confirmed yet is confirmed
 * by choosing it, and a new name enters the atlas. Whoever opened it takes it away.
 */
export function ElegirEntidad({
  tipo = 'person',
  workspaceId,
  opciones,
  sin = [],
  textoDeSin,
  juntas,
  buscar,
  actual,
  contexto = null,
  ancla,
  boton,
  volver,
  onElegir,
  onCerrar,
}: ElegirEntidadProps) {
  const texts = TIPOS_DEL_SELECTOR[tipo];
  const [query, setQuery] = useState('');
  const [chosen, setChosen] = useState<number | null>(null);
  const [busy, setBusy] = useState<FilaDelSelector | null>(null);
  const [failure, setFailure] = useState<string | null>(null);
  const box = useRef<HTMLDivElement>(null);
  const listId = useId();

  const atlas = opciones ? null : workspaceId;
  const { rows: entidades } = useRows(ENTITIES, atlas);
  const { probables, usar } = useEntidadesProbables(atlas);
  const { byType, loading } = useEntitySuggestions(atlas, contexto);
  const crear = useCrearEntidad(atlas);
  const isLeftOut = new Set(sin.map(String));
  const rows = filasDelSelector({
    tipo,
    query,
    entidades: juntas ? masJuntasPrimero(entidades, juntas) : entidades,
    opciones,
    probables,
    sugerencias: byType[tipo],
    conNinguna: actual !== undefined,
    puedeCrear: atlas !== null,
  }).filter((row) => !('entidad' in row) || !isLeftOut.has(String(row.entidad.id)));
  const isNamed = (entity: KnowledgeEntity) =>
    isLeftOut.has(String(entity.id)) && esExactamente(entity, query);
  const isThere = textoDeSin !== undefined && entidades.some(isNamed);
  const at = Math.min(chosen ?? filaInicial(rows), rows.length - 1);

  useDialogFocus(box);
  useOverlay({ inside: boton ? [box, boton] : box, press: 'pass', onClose: onCerrar });
  const place = placeOf(useAnchor(box, ancla, onCerrar));

  /** One at a time: confirming and creating take their moment. */
  async function wait(row: FilaDelSelector, entity: Promise<KnowledgeEntity>, sentence: string) {
    setBusy(row);
    setFailure(null);
    try {
      onElegir(await entity);
    } catch (error) {
      console.error(
        '[SelectorDeEntidad]',
        row.clase === 'crear' ? 'crear:' : 'confirmar al usar:',
        error,
      );
      setFailure(sentence);
    }
    setBusy(null);
  }

  function choose(row: FilaDelSelector | undefined) {
    if (!row || busy) return;
    if (row.clase === 'ninguna') onElegir(null);
    else if (row.clase === 'crear') {
      void wait(row, crear(row.nombre, tipo), traducir('No se pudo crear. Probá de nuevo.'));
    } else if (row.clase === 'probable') {
      void wait(row, usar(row.entidad), traducir('No se pudo confirmar. Probá de nuevo.'));
    } else onElegir(row.entidad);
  }

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    const isVertical = event.key === 'ArrowDown' || event.key === 'ArrowUp';
    // The first press takes the row that already offers itself, as in texts.
    const from = event.key === 'ArrowDown' && chosen === null ? at - 1 : at;
    const next = isVertical ? indexByKey(event.key, from, rows.length) : null;
    if (event.key !== 'Enter' && next === null) return;
    event.preventDefault();
    event.stopPropagation();
    if (next === null) choose(rows[at]);
    else {
      setChosen(next);
      document.getElementById(`${listId}-${next}`)?.scrollIntoView({ block: 'nearest' });
    }
  };

  const isThinking = loading && !query.trim() && rows[0]?.clase !== 'sugerida';
  return (
    <Portal>
      <div
        ref={box}
        role="dialog"
        aria-label={texts.label}
        tabIndex={-1}
        data-selector-entidad=""
        className={styles.picker}
        style={{ ...place, zIndex: LAYERS.popupMenu }}
        onKeyDown={onKeyDown}
        onPointerDown={(event) => event.stopPropagation()}
        onClick={(event) => event.stopPropagation()}
        onDoubleClick={(event) => event.stopPropagation()}
      >
        {volver && (
          <button type="button" className={styles.back} onClick={volver.onClick}>
            {volver.label}
          </button>
        )}
        <p className={styles.title}>{texts.label}</p>
        <div className={styles.search}>
          <SearchField
            data-foco=""
            role="combobox"
            aria-expanded
            aria-controls={listId}
            aria-activedescendant={at >= 0 ? `${listId}-${at}` : undefined}
            label={buscar ?? texts.buscar}
            value={query}
            onChange={(text) => {
              setQuery(text);
              setChosen(null);
            }}
          />
        </div>
        <div id={listId} role="listbox" aria-label={texts.label} className={styles.list}>
          {isThinking && <p className={styles.thinking}>{traducir('Pensando…')}</p>}
          {rows.map((row, index) => (
            <FilaDeEntidad
              key={keyOf(row)}
              id={`${listId}-${index}`}
              tipo={tipo}
              fila={row}
              anterior={rows[index - 1]}
              actual={actual}
              activa={index === at}
              ocupada={busy !== null && keyOf(busy) === keyOf(row)}
              onPasar={() => setChosen(index)}
              onElegir={() => choose(row)}
            />
          ))}
          {isThere && <p className={styles.none}>{textoDeSin}</p>}
          {rows.length === 0 && !isThere && (query.trim() || sin.length === 0) && (
            <p className={styles.none}>
              {query.trim() ? texts.sinHallar : traducir('Todavía no hay ninguna')}
            </p>
          )}
        </div>
        {failure && (
          <p role="alert" className={styles.failure}>
            {failure}
          </p>
        )}
      </div>
    </Portal>
  );
}

const keyOf = (row: FilaDelSelector): string =>
  'entidad' in row ? `${row.clase}-${row.entidad.id}` : row.clase;

/** Under what was pressed, or over it where there is more room. */
function placeOf(ancla: RectDeAncla) {
  const { top, left, bottom } = sinZoom(ancla);
  const page = windowSize();
  const goesAbove = page.height - bottom < HEIGHT && top > page.height - bottom;
  return {
    width: WIDTH,
    left: Math.max(MARGIN, Math.min(left, page.width - WIDTH - MARGIN)),
    ...(goesAbove
      ? { bottom: page.height - top + 4, maxHeight: Math.min(HEIGHT, top - 4 - MARGIN) }
      : {
          top: bottom + 4,
          maxHeight: Math.min(HEIGHT, Math.max(160, page.height - bottom - 4 - MARGIN)),
        }),
  };
}

const masJuntasPrimero = (
  entities: readonly KnowledgeEntity[],
  together: ReadonlyMap<string, number>,
) => {
  const count = ({ id }: KnowledgeEntity) => together.get(String(id)) ?? 0;
  return entities.toSorted((a, b) => count(b) - count(a));
};
