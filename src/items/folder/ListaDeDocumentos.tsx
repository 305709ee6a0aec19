import {
  type KeyboardEvent,
  type RefObject,
  useEffect,
  useEffectEvent,
  useId,
  useState,
} from 'react';
import { traducir } from '../../i18n';
import type { DocumentTree } from '../../records/documentTree';
import { indexByKey } from '../../ui/arrowKeys';
import { classes } from '../../ui/classes';
import { useDialogFocus } from '../../ui/dialogFocus';
import type { Placement } from '../../ui/floating';
import { LAYERS } from '../../ui/layers';
import { Portal } from '../../ui/Portal';
import { SearchField } from '../../ui/SearchField';
import styles from './ListaDeDocumentos.module.css';
import { documentPathLabel, folderPathLabel, nombreDeDocumento } from './paths';

interface ListaDeDocumentosProps<Doc> {
  ref: RefObject<HTMLDivElement | null>;
  placement: Placement;
  tree: DocumentTree<Doc>;
  documents: readonly Doc[];
  value: string;
  placeholder: string;
  /** Gets an empty text for none. */
  onElegir: (id: string) => void;
}

/** Documents with their paths, found by any name on them. */
export function ListaDeDocumentos<Doc extends { id: number; name: string }>({
  ref,
  placement,
  tree,
  documents,
  value,
  placeholder,
  onElegir,
}: ListaDeDocumentosProps<Doc>) {
  const [query, setQuery] = useState('');
  const [chosen, setChosen] = useState<number | null>(null);
  const listId = useId();
  useDialogFocus(ref);

  const wanted = query.trim() && query.toLowerCase();
  const found = documents.filter(({ id }) =>
    documentPathLabel(tree, id).toLowerCase().includes(wanted),
  );
  const ids = ['', ...found.map(({ id }) => String(id))];
  // Enter after a search takes what was found, and without a match nothing.
  const at = chosen ?? (wanted ? 1 : ids.indexOf(value));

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

  const row = (index: number) => ({
    id: `${listId}-${index}`,
    type: 'button' as const,
    role: 'option',
    tabIndex: -1,
    'aria-selected': ids[index] === value,
    className: classes(styles.row, index === at && styles.active),
    onMouseMove: index === at ? undefined : () => setChosen(index),
    onClick: () => onElegir(ids[index] ?? ''),
  });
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
        <div id={listId} role="listbox" tabIndex={-1} className={styles.list}>
          <button {...row(0)}>{placeholder}</button>
          {found.length === 0 && <p className={styles.none}>{traducir('Sin resultados')}</p>}
          {found.map((document, index) => {
            const folder = folderPathLabel(tree, document.id);
            return (
              <button key={document.id} {...row(index + 1)}>
                {folder && <span className={styles.folder}>{folder}</span>}
                <span>{nombreDeDocumento(document)}</span>
              </button>
            );
          })}
        </div>
      </div>
    </Portal>
  );
}
