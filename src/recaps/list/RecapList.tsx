import { type ReactNode, useDeferredValue, useMemo, useState } from 'react';
import type { RowId } from '../../backend/events';
import { traducir } from '../../i18n';
import type { ActionablesSummary } from '../../records/actionItem';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import type { Meeting } from '../../records/meeting';
import { Button } from '../../ui/Button';
import { Spinner } from '../../ui/Spinner';
import { useTandas } from '../../ui/useTandas';
import type { Facet } from '../facets/facets';
import type { RecapListActions, RecapRowActions } from './actions';
import { Day } from './Day';
import { DesktopAppOffer, offersDesktopApp } from './DesktopAppOffer';
import { daysOf, newestFirst, seriesOf } from './groups';
import { ListHeader } from './ListHeader';
import styles from './RecapList.module.css';
import { RecapListRow } from './RecapListRow';
import { RecapSeriesCard } from './RecapSeriesCard';
import { findRecaps } from './search';

export interface RecapListProps {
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
  on: RecapListActions;
  deFila: RecapRowActions;
}

/** The recaps of a facet that hold what is searched for: by day, or else in series. */
export function RecapList(props: RecapListProps) {
  const { facet, recaps, documents, counts, marked, on } = props;
  // Typing goes on while a long list is drawn.
  const search = useDeferredValue(props.search);
  const sorted = useMemo(() => newestFirst(recaps), [recaps]);
  const found = useMemo(() => findRecaps(sorted, facet, search), [sorted, facet, search]);
  const isByDay = facet?.kind === 'chrono';
  const days = useMemo(() => (isByDay ? daysOf(found) : []), [isByDay, found]);
  const { series, loose } = useMemo(
    () => (isByDay ? { series: [], loose: [] } : seriesOf(found)),
    [isByDay, found],
  );
  const tree = useMemo(() => documentTree(documents), [documents]);
  const [folded, setFolded] = useState<ReadonlySet<string>>(new Set());
  const [limit, end] = useTandas(found.length, `${search} ${facet?.label}`);

  const fold = (key: string) =>
    setFolded((current) => {
      const next = new Set(current);
      if (!next.delete(key)) next.add(key);
      return next;
    });

  let room = limit;
  /** As many of the rows as there is room for. */
  const rows = (group: readonly Meeting[]) => {
    const drawn = group.slice(0, Math.max(0, room));
    room -= group.length;
    return drawn.map((recap) => (
      <RecapListRow
        key={recap.id}
        recap={recap}
        path={tree.path(recap.parent_document_id).map(nameOf).join('  ›  ')}
        counts={counts[recap.id]}
        isOpen={String(recap.id) === String(props.openId)}
        isMarked={marked.has(recap.id)}
        isChoosing={marked.size > 0}
        isRecording={String(recap.id) === String(props.recordingId)}
        on={props.deFila}
      />
    ));
  };

  return (
    <div className={styles.list}>
      <ListHeader
        title={facet?.label ?? traducir('Todos los recaps')}
        count={
          isByDay
            ? traducir('{{n}} recaps · más nuevo primero', { n: found.length })
            : traducir('{{n}} recaps · {{series}} series · {{sueltos}} sin serie', {
                n: found.length,
                series: series.length,
                sueltos: loose.length,
              })
        }
        action={props.headerAction}
        {...{ recaps, marked, on }}
        recordingId={props.recordingId}
      />
      {facet?.kind === 'entity' && (
        <p className={styles.filter}>
          {traducir('Filtrando por')} <b>{facet.label}</b>
          <Button size="sm" variant="quiet" onClick={on.limpiarFaceta}>
            {traducir('Limpiar')}
          </Button>
        </p>
      )}
      <div className={styles.scroll}>
        {found.length === 0 &&
          (props.isLoading ? <Spinner label={traducir('Cargando…')} /> : <Nothing {...props} />)}
        {days.map((day) =>
          room > 0 ? (
            <Day key={day.key} day={day} counts={counts} on={on}>
              {rows(day.recaps)}
            </Day>
          ) : null,
        )}
        {series.map((each) =>
          room > 0 ? (
            <RecapSeriesCard
              key={each.key}
              series={each}
              isFolded={folded.has(each.key)}
              onFold={() => fold(each.key)}
            >
              {!folded.has(each.key) && rows(each.recaps)}
            </RecapSeriesCard>
          ) : null,
        )}
        {loose.length > 0 && room > 0 && (
          <section className={styles.card}>
            <header className={styles.series}>
              <span className={styles.names}>
                <strong>{traducir('Sin serie')}</strong>
                <small>{traducir('Recaps sueltos, aún sin serie asignada')}</small>
              </span>
              <span className={styles.count}>{loose.length}</span>
            </header>
            {rows(loose)}
          </section>
        )}
        <div ref={end} style={{ height: Math.max(0, found.length - limit) * ROW_HEIGHT }} />
      </div>
    </div>
  );
}

/** About as much as rows take that aren't drawn yet. */
const ROW_HEIGHT = 64;

const nameOf = ({ name }: Document) => name || traducir('Documento');

function Nothing({ facet, recaps, search }: RecapListProps) {
  const isEmpty = recaps.length === 0 && !facet && !search;
  if (isEmpty && offersDesktopApp()) return <DesktopAppOffer />;
  return (
    <p className={styles.nothing}>
      {facet
        ? traducir('Sin recaps para esta faceta.')
        : traducir('Sin recaps para este workspace.')}
    </p>
  );
}
