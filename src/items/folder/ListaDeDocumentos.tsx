import {
  type KeyboardEvent,
  type MouseEvent,
  memo,
  type RefObject,
  useEffect,
  useEffectEvent,
  useId,
  useMemo,
  useState,
} from 'react';
import { traducir } from '../../i18n';
import type { Document } from '../../records/document';
import type { DocumentTree } from '../../records/documentTree';
import { searchBy } from '../../records/search';
import { indexByKey } from '../../ui/arrowKeys';
import { classes } from '../../ui/classes';
import { useDialogFocus } from '../../ui/dialogFocus';
import type { Placement } from '../../ui/floating';
import { LAYERS } from '../../ui/layers';
import { Portal } from '../../ui/Portal';
import { SearchField } from '../../ui/SearchField';
import { useTandas } from '../../ui/useTandas';
import { quienesVen, useSeenTrees } from '../seen';
import type { TipoDeItem } from './destinations';
import styles from './ListaDeDocumentos.module.css';
import { documentPathLabel, folderPathLabel, nombreDeDocumento } from './paths';

export type FolderToChoose = Pick<
  Document,
  'id' | 'name' | 'parent_document_id' | 'workspace_id' | 'shared'
>;

interface ListaDeDocumentosProps {
  /** What is to lie in one of them. */
  type: TipoDeItem;
  ref: RefObject<HTMLDivElement | null>;
  placement: Placement;
  tree: DocumentTree<FolderToChoose>;
  documents: readonly FolderToChoose[];
  value: string;
  placeholder: string;
  /** Gets an empty text for none. */
  onElegir: (id: string) => void;
}

/** Documents with their paths, found by any name on them. */
export function ListaDeDocumentos({
  type,
  ref,
  placement,
  tree,
  documents,
  value,
  placeholder,
  onElegir,
}: ListaDeDocumentosProps) {
  const [query, setQuery] = useState('');
  const [chosen, setChosen] = useState<number | null>(null);
  const listId = useId();
  useDialogFocus(ref);

  const seen = useSeenTrees(documents.find(({ shared }) => !shared)?.workspace_id);
  // What others share is theirs to arrange.
  const all = useMemo(
    () => documents.filter(({ shared }) => !shared).map((each) => filaDe(tree, each)),
    [tree, documents],
  );
  const found = all.filter(byPath(query));
  const [limit, end] = useTandas(found.length, query);
  // Enter after a search takes what was found, and without a match nothing.
  const at = chosen ?? (query.trim() ? 1 : found.findIndex(({ id }) => id === value) + 1);
  const drawn = found.slice(0, Math.max(limit, at));
  const ids = ['', ...drawn.map(({ id }) => id)];

  const show = (index: number) =>
    document.getElementById(`${listId}-${index}`)?.scrollIntoView({ block: 'nearest' });
  const showCurrent = useEffectEvent(() => show(at));
  // Newer browsers answer a promise, which is no clean-up.
  useEffect(() => void showCurrent(), []);

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    const isVertical = event.key === 'ArrowDown' || event.key === 'ArrowUp';
    const next = isVertical ? indexByKey(event.key, at, ids.length) : null;
    if (event.key !== 'Enter' && next === null) return;
    event.preventDefault();
    const id = ids[at];
    if (next !== null) {
      setChosen(next);
      show(next);
    } else if (id !== undefined) onElegir(id);
  };

  const state = (index: number) => ({
    id: `${listId}-${index}`,
    index,
    isChosen: ids[index] === value,
    isActive: index === at,
  });
  /** The rows themselves don't change with what is pointed at: there may be hundreds. */
  const rowAt = ({ target }: MouseEvent) => {
    const row = target instanceof Element ? target.closest<HTMLElement>('[role=option]') : null;
    return row && Number(row.dataset.index);
  };
  return (
    <Portal>
      <div
        ref={ref}
        role="dialog"
        aria-label={traducir('Elegir documento padre')}
        tabIndex={-1}
        data-doc-search-pop=""
        className={styles.popover}
        style={{ ...placement.style, width: placement.width, zIndex: LAYERS.selectorMenu }}
        onKeyDown={onKeyDown}
      >
        <SearchField
          data-foco=""
          role="combobox"
          aria-expanded
          aria-controls={listId}
          aria-activedescendant={at in ids ? `${listId}-${at}` : undefined}
          label={traducir('Buscar documento...')}
          value={query}
          onChange={(text) => {
            setQuery(text);
            setChosen(null);
          }}
        />
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: the field hears the keys. */}
        <div
          id={listId}
          role="listbox"
          tabIndex={-1}
          className={styles.list}
          onMouseMove={(event) => setChosen(rowAt(event) ?? at)}
          onClick={(event) => {
            const id = ids[rowAt(event) ?? -1];
            if (id !== undefined) onElegir(id);
          }}
        >
          <Fila {...state(0)} nombre={placeholder} />
          {found.length === 0 && <p className={styles.none}>{traducir('Sin resultados')}</p>}
          {drawn.map(({ id, nombre, carpeta }, index) => (
            <Fila
              key={id}
              {...state(index + 1)}
              nombre={nombre}
              carpeta={carpeta}
              quienes={quienesVen(seen, tree.path(id), type).join(', ')}
            />
          ))}
          <div ref={end} className={styles.end} />
        </div>
      </div>
    </Portal>
  );
}

const byPath = searchBy<{ camino: string }>(({ camino }) => [camino]);

const filaDe = (tree: DocumentTree<FolderToChoose>, doc: FolderToChoose) => ({
  id: String(doc.id),
  nombre: nombreDeDocumento(doc),
  carpeta: folderPathLabel(tree, doc.id),
  camino: documentPathLabel(tree, doc.id),
});

interface FilaProps {
  id: string;
  index: number;
  nombre: string;
  carpeta?: string;
  /** Who else sees what lies in it. */
  quienes?: string;
  isChosen: boolean;
  isActive: boolean;
}

const Fila = memo(({ id, index, nombre, carpeta, quienes, isChosen, isActive }: FilaProps) => (
  <button
    id={id}
    type="button"
    role="option"
    tabIndex={-1}
    data-index={index}
    aria-selected={isChosen}
    className={classes(styles.row, isActive && styles.active)}
  >
    {carpeta && <span className={styles.folder}>{carpeta}</span>}
    <span>{nombre}</span>
    {quienes && (
      <span className={styles.seen}>
        {traducir('Adentro lo ven también: {{quienes}}.', { quienes })}
      </span>
    )}
  </button>
));
