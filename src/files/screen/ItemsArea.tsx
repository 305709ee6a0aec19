/*
 * Shows the cards of the open view, from the joined lists down to the part that is on screen.
 * Items and pending uploads are merged, then filtered and sorted, counted by kind, narrowed to the
 * chosen kind, cut to a limit and at last windowed by scroll position. Each step needs the one
 * before it, and the costly ones are memoized. The same area scrolls the cards and accepts dropped
 * files, and a message stands in when there are no rows.
 */
import { Folder, Upload } from 'lucide-react';
import {
  type ReactNode,
  type RefObject,
  useCallback,
  useDeferredValue,
  useMemo,
  useRef,
  useState,
} from 'react';
import { traducir } from '../../i18n';
import { bringsFiles, dragByTouch } from '../../ui/drag';
import { EstadoVacio, NoSePudoLeer, SearchedFor } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useTandas } from '../../ui/useTandas';
import { ItemCard, type ItemCardProps } from '../cards/ItemCard';
import looks from '../cards/ItemCard.module.css';
import { type RecapPart, useFilesActions, useFilesHost } from '../contexts';
import { type FilesItem, keyOf, type StoredFile } from '../items/items';
import { rowKind } from '../items/rowKind';
import { countKinds, stillUploading, visibleItems } from '../items/visibleItems';
import type { FilesLists } from '../lists/useFilesLists';
import styles from './FilesScreen.module.css';
import { PlaceBar } from './PlaceBar';
import { useCardWindow } from './useCardWindow';
import type { FilesLook } from './useFilesLook';

interface ItemsAreaProps {
  look: FilesLook;
  lists: FilesLists;
  /**
   * They have the shape of stored files, so they are searched, sorted and drawn like the others.
   */
  placeholders: readonly StoredFile[];
  /** It stands in the panel, which may be folded. */
  hasSearchField: boolean;
}

/** How many are drawn at first. */
const FIRST = 60;

/** What the open view holds. */
export function ItemsArea({ look, lists, placeholders, hasSearchField }: ItemsAreaProps) {
  const { view, sort, kind, layout, renaming } = look;
  // Typing goes first; the cards follow.
  const search = useDeferredValue(look.search);
  const { items, stored, folders, failed } = lists;
  const all = useMemo((): FilesItem[] => {
    // Filtering against the stored rows in the same render keeps a finished upload from showing
    // twice, once as placeholder and once as file.
    const onTheirWay = stillUploading(placeholders, stored);
    return [...items, ...onTheirWay.map((record) => ({ type: 'file' as const, record }))];
  }, [items, placeholders, stored]);
  const found = useMemo(() => visibleItems(all, { view, search, sort }), [all, view, search, sort]);
  // Counted before the kind is applied, so the bar still knows the other kinds while one is
  // chosen.
  const kinds = useMemo(() => countKinds(found), [found]);
  const rows = kind ? found.filter((item) => rowKind(item) === kind) : found;

  // Names the list being looked at: view 1 searched for "obra" by name upwards, with no kind,
  // gives "1 obra name false ". New rows or another layout leave it as it is.
  const list = [view, search, sort.key, sort.isDown, kind].join(' ');
  // The limit counts rows, not cards, and the ref goes on the element at the foot of the list.
  const [limit, end] = useTandas(rows.length, list, FIRST);
  const names = useMemo(() => new Map(folders.map(({ id, name }) => [id, name])), [folders]);
  // A file tells its folder only in the view of everything, where the place isn't plain from the
  // view. A file in no document looks up 0, which gives no name unless a folder has that id.
  const cardOf = (item: FilesItem): ItemCardProps => ({
    item,
    isRenaming: renaming === keyOf(item),
    isRow: layout === 'list',
    ...(view === 'all' &&
      item.type === 'file' && { folderName: names.get(item.record.document_id ?? 0) }),
  });
  // Shared by the drop area, which sets it, and the cards, which measure their window against it.
  const area = useRef<HTMLDivElement>(null);

  return (
    <DropArea ref={area}>
      <PlaceBar look={look} kinds={kinds} />
      {!hasSearchField && look.search && (
        <SearchedFor text={look.search} onClear={() => look.setSearch('')} />
      )}
      {failed && (
        <NoSePudoLeer
          texto={traducir('No se pudo leer todo lo que hay acá.')}
          error={failed.error}
          onReintentar={lists.recargar}
        />
      )}
      {rows.length === 0 ? (
        (!failed || lists.isReading) && <Missing isReading={lists.isReading} look={look} />
      ) : (
        <Cards
          area={area}
          layout={layout}
          cards={rows.slice(0, limit).flatMap((item) => {
            const card = cardOf(item);
            if (item.type !== 'recap') return card;
            // One recap turns into two cards, so 60 rows with 10 recaps among them make 70 cards.
            return PARTS.map((part) => ({ ...card, part }));
          })}
        />
      )}
      <div ref={end} className={styles.more}>
        {rows.length > limit && traducir('{{n}} más…', { n: rows.length - limit })}
      </div>
    </DropArea>
  );
}

/** A recap has a card for each. */
const PARTS: readonly RecapPart[] = ['transcription', 'summary'];

interface CardsProps {
  /** What scrolls them. */
  area: RefObject<HTMLElement | null>;
  /**
   * Also the name of the class in the stylesheet, so a new layout needs a class of the same name.
   */
  layout: FilesLook['layout'];
  cards: readonly ItemCardProps[];
}

function Cards({ area, layout, cards }: CardsProps) {
  const list = useRef<HTMLUListElement>(null);
  // Only the cards from "from" up to "to" are mounted. The pixels before and after become padding,
  // which keeps the scroll height as if the others were there.
  const { from, to, before, after } = useCardWindow(area, list, cards.length);
  // The empty dependencies keep this ref the same between renders; a new one each time would make
  // React detach and attach the touch dragging again. What dragByTouch returns goes to React as
  // the ref's cleanup.
  const take = useCallback((element: HTMLUListElement | null) => {
    list.current = element;
    return dragByTouch(element);
  }, []);
  return (
    <ul
      ref={take}
      className={looks[layout]}
      style={{ paddingBlock: `${before}px ${after}px` }}
      data-testid="files"
    >
      {cards.slice(from, to).map((card) => (
        <ItemCard key={`${keyOf(card.item)} ${card.part}`} {...card} />
      ))}
    </ul>
  );
}

function Missing({ isReading, look }: { isReading: boolean; look: FilesLook }) {
  // Reading comes first: until all the lists have answered, an empty result doesn't prove that
  // there is nothing.
  if (isReading) {
    return (
      <div className={styles.missing}>
        <Spinner size="lg" label={traducir('Cargando…')} />
      </div>
    );
  }
  // The search explains the emptiness before the kind does, and a search of spaces alone counts as
  // none. With neither, the view itself is empty.
  const text = look.search.trim()
    ? {
        title: traducir('Sin resultados'),
        subtitle: traducir('No se encontraron archivos con ese término.'),
      }
    : look.kind
      ? { title: traducir('Nada de este tipo acá') }
      : {
          title: traducir('Seleccioná un archivo'),
          subtitle: traducir(
            'Elegí una carpeta de la lista para ver los archivos, documentos, recaps o canvases.',
          ),
        };
  return (
    <div className={styles.missing}>
      <EstadoVacio icon={<Folder size={28} strokeWidth={1.5} aria-hidden="true" />} {...text} />
    </div>
  );
}

interface DropAreaProps {
  ref: RefObject<HTMLDivElement | null>;
  children: ReactNode;
}

/** Files of the person's device are dropped where the person is. */
function DropArea({ ref, children }: DropAreaProps) {
  const { canWrite } = useFilesHost();
  const { subirArchivos } = useFilesActions();
  // Governs only the hint drawn over the area; whether a drop is accepted is decided again in each
  // handler.
  const [isOver, setOver] = useState(false);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button "Nuevo" does the same for the keyboard.
    <div
      ref={ref}
      className={styles.area}
      onDragOver={(event) => {
        if (!canWrite || !bringsFiles(event)) return;
        // A browser allows a drop only where dragover was cancelled. Other drags, or a person who
        // may not write, return before this and keep the default.
        event.preventDefault();
        setOver(true);
      }}
      onDragLeave={({ currentTarget, relatedTarget }) => {
        // The event also fires when the pointer passes onto a child, and without this check the
        // hint would flicker. Leaving the window gives a null relatedTarget, which isn't
        // contained, so the hint goes.
        if (!currentTarget.contains(relatedTarget as Node | null)) setOver(false);
      }}
      onDrop={(event) => {
        // Comes before the check so that the hint disappears even when the drop is refused.
        setOver(false);
        if (!canWrite || !bringsFiles(event)) return;
        // Otherwise the browser would open the dropped file in place of the page.
        event.preventDefault();
        // No folder is given, so the files go to the one open at the moment of the drop.
        subirArchivos([...event.dataTransfer.files]);
      }}
    >
      {children}
      {isOver && (
        <div className={styles.drop}>
          <Upload size={28} strokeWidth={1.5} />
          {traducir('Soltar archivos aquí')}
        </div>
      )}
    </div>
  );
}
