import { AudioLines } from 'lucide-react';
import {
  type ReactNode,
  type RefObject,
  useDeferredValue,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import type { RowId } from '../../backend/events';
import { traducir } from '../../i18n';
import type { ActionablesSummary } from '../../records/actionItem';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import type { Meeting } from '../../records/meeting';
import { toggledIn } from '../../records/toggled';
import { Button } from '../../ui/Button';
import { EstadoVacio } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useVentana } from '../../ui/useVentana';
import type { Facet } from '../facets/facets';
import type { RecapListActions, RecapRowActions } from './actions';
import { DayHeader } from './DayHeader';
import { DesktopAppOffer, offersDesktopApp } from './DesktopAppOffer';
import { type Entry, entriesOfDays, entriesOfSeries, heightOf, keyOf } from './entries';
import { daysOf, newestFirst, seriesOf } from './groups';
import { ListHeader } from './ListHeader';
import styles from './RecapList.module.css';
import { RecapListRow } from './RecapListRow';
import { LooseHeader, RecapSeriesHeader } from './RecapSeriesHeader';
import { findRecaps } from './search';

interface RecapListProps {
  facet: Facet | null;
  recaps: readonly Meeting[];
  /** They haven't been read yet. */
  isLoading: boolean;
  openId: RowId | null;
  search: string;
  recordingId: RowId | null;
  documents: readonly Document[];
  counts: ActionablesSummary;
  marked: ReadonlySet<number>;
  headerAction?: ReactNode;
  canWrite: boolean;
  onGrabar: () => void;
  on: RecapListActions;
  deFila: RecapRowActions;
}

/** The recaps of a facet that hold what is searched for: by day, or else in series. */
export function RecapList(props: RecapListProps) {
  const { facet, recaps, marked, on } = props;
  // Typing goes on while a long list is searched.
  const search = useDeferredValue(props.search);
  const [folded, setFolded] = useState<ReadonlySet<string>>(new Set());
  const fold = (key: string) => setFolded((current) => toggledIn(current, key));

  const sorted = useMemo(() => newestFirst(recaps), [recaps]);
  const found = useMemo(() => findRecaps(sorted, facet, search), [sorted, facet, search]);
  const isByDay = facet?.kind === 'chrono';
  const { entries, count } = useMemo(() => {
    const n = found.length;
    const recaps = n === 1 ? traducir('1 recap') : traducir('{{n}} recaps', { n });
    if (isByDay) {
      const count = `${recaps} · ${traducir('más nuevo primero')}`;
      return { entries: entriesOfDays(daysOf(found)), count };
    }
    const { series, loose } = seriesOf(found);
    const parts = { series: series.length, sueltos: loose.length };
    const count = `${recaps} · ${traducir('{{series}} series · {{sueltos}} sin serie', parts)}`;
    return { entries: entriesOfSeries(series, loose, folded), count };
  }, [found, isByDay, folded]);

  return (
    <div className={styles.list}>
      <ListHeader
        title={facet?.label ?? traducir('Todos los recaps')}
        action={props.headerAction}
        recordingId={props.recordingId}
        count={count}
        recaps={recaps}
        marked={marked}
        on={on}
      />
      {facet?.kind === 'entity' && (
        <p className={styles.filter}>
          {traducir('Filtrando por')} <b>{facet.label}</b>
          <Button size="sm" variant="quiet" onClick={on.limpiarFaceta}>
            {traducir('Limpiar')}
          </Button>
        </p>
      )}
      {found.length > 0 ? (
        <Entries
          // Another cut begins at its top.
          key={`${search} ${facet?.label}`}
          entries={entries}
          onFold={fold}
          {...props}
        />
      ) : (
        <div className={styles.scroll}>
          {props.isLoading ? <Spinner label={traducir('Cargando…')} /> : <Nothing {...props} />}
        </div>
      )}
    </div>
  );
}

interface EntriesProps extends RecapListProps {
  entries: readonly Entry[];
  onFold: (key: string) => void;
}

/** As much of the list as is near what is seen of it. */
function Entries({ entries, onFold, documents, counts, marked, on, ...props }: EntriesProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const { drawn, before, after } = useVentana(scroller, list, { entries, keyOf, heightOf });
  const tree = useMemo(() => documentTree(documents), [documents]);
  useReturnTo(list, props.openId);

  const draw = (entry: Entry) => {
    if (entry.kind === 'day') return <DayHeader day={entry.day} counts={counts} on={on} />;
    if (entry.kind === 'loose') return <LooseHeader count={entry.count} />;
    if (entry.kind === 'series') {
      const { series, isFolded } = entry;
      return <RecapSeriesHeader series={series} isFolded={isFolded} onFold={onFold} />;
    }
    const { recap, isFirst, isLast } = entry;
    return (
      <RecapListRow
        path={tree.path(recap.parent_document_id).map(nameOf).join('  ›  ')}
        counts={counts[recap.id]}
        isOpen={String(recap.id) === String(props.openId)}
        isMarked={marked.has(recap.id)}
        isChoosing={marked.size > 0}
        isRecording={String(recap.id) === String(props.recordingId)}
        on={props.deFila}
        recap={recap}
        isFirst={isFirst}
        isLast={isLast}
      />
    );
  };
  return (
    <div ref={scroller} className={styles.scroll}>
      <div ref={list}>
        <div style={{ height: before }} />
        {drawn.map((entry) => (
          <div key={entry.key} className={styles.entry}>
            {draw(entry)}
          </div>
        ))}
        <div style={{ height: after }} />
      </div>
    </div>
  );
}

/** Whoever comes back from a recap goes on at its row. */
function useReturnTo(list: RefObject<HTMLElement | null>, openId: RowId | null) {
  const last = useRef(openId);
  useEffect(() => {
    const left = last.current;
    last.current = openId;
    if (openId !== null || left === null || document.activeElement !== document.body) return;
    const title = list.current?.querySelector<HTMLElement>(`[data-recap="${left}"] button`);
    title?.focus({ preventScroll: true });
  }, [list, openId]);
}

const nameOf = ({ name }: Document) => name || traducir('Documento');

function Nothing({ facet, recaps, search, canWrite, onGrabar }: RecapListProps) {
  if (recaps.length === 0 && !search) {
    if (canWrite && offersDesktopApp()) return <DesktopAppOffer />;
    return (
      <EstadoVacio
        icon={<AudioLines size={28} strokeWidth={1.5} aria-hidden="true" />}
        title={traducir('Sin recaps todavía')}
        subtitle={canWrite && traducir('Grabá tu primera reunión: vuelve transcrita y resumida.')}
        action={canWrite ? { label: traducir('Nueva grabación'), onClick: onGrabar } : null}
      />
    );
  }
  return (
    <p className={styles.nothing}>
      {facet?.kind === 'entity' && !search
        ? traducir('Sin recaps para esta faceta.')
        : traducir('Sin resultados')}
    </p>
  );
}
