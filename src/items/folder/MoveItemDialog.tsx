import { ArrowLeft, ChevronRight, FileText, Folder, FolderInput } from 'lucide-react';
import { type KeyboardEvent, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { entreComillas, traducir } from '../../i18n';
import type { Document } from '../../records/document';
import { indexByKey } from '../../ui/arrowKeys';
import { IconButton } from '../../ui/Button';
import { MarcoDeModal } from '../../ui/kit';
import { SearchField } from '../../ui/SearchField';
import { useTandas } from '../../ui/useTandas';
import { Breadcrumbs } from '../header';
import { useQuienesVen } from '../seen';
import { destinosDe, type ItemEnCarpeta } from './destinations';
import styles from './MoveItemDialog.module.css';
import { nombreDeDocumento } from './paths';
import { buscarDocumentos, porNombre } from './search';

export interface MoveItemDialogProps {
  item: ItemEnCarpeta;
  documents?: readonly Document[];
  /** Gets the id of the chosen document, or null for none. Whoever opened the dialog closes it. */
  onMover: (parentId: string | null) => unknown;
  onClose: () => void;
}

/** Walks through the documents of a workspace, or searches them, to put an item in one of them. */
export function MoveItemDialog({ item, documents = [], onMover, onClose }: MoveItemDialogProps) {
  const { carpetas, tree, actual } = useMemo(() => destinosDe(item, documents), [item, documents]);
  // Until somebody goes elsewhere it is where the item lies, also when the list arrives only now.
  const [chosen, setChosen] = useState<string | null>();
  const place = chosen === undefined ? actual : chosen;
  const [query, setQuery] = useState('');
  const [isMoving, setMoving] = useState(false);

  // A list that is still being read, or changes meanwhile, may not have the document.
  const path = tree.path(place);
  const here = path.at(-1);
  const isThere = (here ? String(here.id) : null) === actual;
  const isSearching = query.trim() !== '';
  const seen = useQuienesVen(path, item.type);

  const go = (id: number | string | null) => {
    setChosen(id === null ? null : String(id));
    setQuery('');
  };
  async function move() {
    setMoving(true);
    try {
      await onMover(here ? String(here.id) : null);
    } catch (error) {
      console.error('[MoveItemDialog]', error);
    } finally {
      setMoving(false);
    }
  }

  return (
    <MarcoDeModal
      Icono={FolderInput}
      titulo={traducir('Mover')}
      bajada={entreComillas(nombreDeDocumento(item))}
      onCerrar={onClose}
      pie={{
        confirmar: traducir('Mover acá'),
        onConfirmar: move,
        deshabilitado: isThere || isSearching,
        cargando: isMoving,
      }}
    >
      <SearchField
        data-foco=""
        size="md"
        clears
        label={traducir('Buscar una carpeta…')}
        value={query}
        onChange={setQuery}
      />
      {!isSearching && (
        <div className={styles.path}>
          <Breadcrumbs
            background="none"
            raiz={{ name: traducir('Memoria'), onClick: here && (() => go(null)) }}
            ancestors={path.slice(0, -1)}
            actual={here && nombreDeDocumento(here)}
            onNavigate={go}
            leading={
              <>
                {here && (
                  <IconButton
                    label={traducir('Volver')}
                    size="sm"
                    onClick={() => go(path.at(-2)?.id ?? null)}
                  >
                    <ArrowLeft size={14} />
                  </IconButton>
                )}
                <Folder size={14} data-inside={here && ''} aria-hidden="true" />
              </>
            }
          />
        </div>
      )}
      <Lista
        key={isSearching ? 'search' : place}
        onElegir={go}
        busqueda={query}
        vacio={
          isSearching
            ? traducir('Ningún documento con ese nombre.')
            : here
              ? traducir('Este documento no tiene nada adentro todavía.')
              : traducir('Todavía no hay documentos.')
        }
        filas={
          isSearching
            ? buscarDocumentos(tree, carpetas, query).map(({ doc, camino }) => ({
                id: doc.id,
                name: nombreDeDocumento(doc),
                detail: camino || traducir('Memoria'),
              }))
            : tree
                .children(place)
                .toSorted(porNombre)
                .map((doc) => ({
                  id: doc.id,
                  name: nombreDeDocumento(doc),
                  count: tree.children(doc.id).length,
                }))
        }
      />
      <p role="status" className={styles.status}>
        {statusOf({ isSearching, isThere, here: here && nombreDeDocumento(here) })}
        {seen && !isSearching && !isThere && <strong>{seen}</strong>}
      </p>
    </MarcoDeModal>
  );
}

function statusOf(now: { isSearching: boolean; isThere: boolean; here: string | undefined }) {
  if (now.isSearching) return traducir('Elegí una carpeta de la lista para ir hasta ahí');
  if (now.isThere) return traducir('Ya está acá');
  return now.here
    ? traducir('Va a quedar adentro de «{{nombre}}»', { nombre: now.here })
    : traducir('Va a quedar suelto en Memoria');
}

interface ListaProps {
  filas: readonly { id: number; name: string; detail?: string; count?: number }[];
  vacio: string;
  busqueda: string;
  onElegir: (id: number) => void;
}

/** One list for each place, so that each begins at its top. */
function Lista({ filas, vacio, busqueda, onElegir }: ListaProps) {
  const list = useRef<HTMLDivElement>(null);
  const [limit, end] = useTandas(filas.length, busqueda);
  // Whoever walks with the keyboard goes on from where they got to.
  useLayoutEffect(() => {
    if (document.activeElement !== document.body) return;
    (list.current?.querySelector('button') ?? list.current)?.focus({ preventScroll: true });
  }, []);

  const onKeyDown = (event: KeyboardEvent) => {
    const rows = [...(list.current?.querySelectorAll('button') ?? [])];
    const at = rows.indexOf(event.target as HTMLButtonElement);
    const next = indexByKey(event.key, at, rows.length);
    if (next === null) return;
    event.preventDefault();
    rows[next]?.focus();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the arrows only lead from one row to another.
    <div ref={list} tabIndex={-1} className={styles.list} onKeyDown={onKeyDown}>
      {filas.length === 0 && <p className={styles.none}>{vacio}</p>}
      {filas.slice(0, limit).map(({ id, name, detail, count }) => (
        <button key={id} type="button" className={styles.row} onClick={() => onElegir(id)}>
          <FileText size={15} aria-hidden="true" />
          <span className={styles.name}>
            {name}
            {detail && <small>{detail}</small>}
          </span>
          {Boolean(count) && <span className={styles.count}>{count}</span>}
          <ChevronRight size={14} aria-hidden="true" />
        </button>
      ))}
      <div ref={end} className={styles.end} />
    </div>
  );
}
