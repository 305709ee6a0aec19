import { Check, Ellipsis, Folder } from 'lucide-react';
import { type DragEvent, type MouseEvent, memo } from 'react';
import { escribirFecha, traducir } from '../../i18n';
import type { ActionablesSummary } from '../../records/actionItem';
import { type Meeting, timeOfRecap } from '../../records/meeting';
import { IconButton } from '../../ui/Button';
import { DragHandleIcon, setDraggedConcept } from '../../ui/drag';
import { RowName } from '../../ui/rowName';
import { Spinner } from '../../ui/Spinner';
import { ChatOriginIcon } from '../ChatOriginIcon';
import type { RecapRowActions } from './actions';
import { EntityChips } from './EntityChips';
import { RecapBadges } from './RecapBadges';
import styles from './RecapListRow.module.css';
import { weekdayOf } from './texts';

interface RecapListRowProps {
  recap: Meeting;
  /** "Clientes  ›  Acme"; empty for one that lies in no document. */
  path: string;
  counts: ActionablesSummary[string] | undefined;
  isOpen: boolean;
  isMarked: boolean;
  /** Others are chosen: a press chooses this one too, in place of opening it. */
  isChoosing: boolean;
  isRecording: boolean;
  /** At the top and the bottom of its card. */
  isFirst: boolean;
  isLast: boolean;
  on: RecapRowActions;
}

export const RecapListRow = memo(function RecapListRow({
  recap,
  path,
  counts,
  isOpen,
  isMarked,
  isChoosing,
  isRecording,
  isFirst,
  isLast,
  on,
}: RecapListRowProps) {
  const name = recap.name || traducir('Sin título');

  const press = ({ metaKey, ctrlKey }: MouseEvent) => {
    if (isChoosing || metaKey || ctrlKey) on.marcar(recap);
    else on.abrir(recap);
  };
  const onContextMenu = (event: MouseEvent) => {
    event.preventDefault();
    on.menu(recap, { x: event.clientX, y: event.clientY });
  };
  const onDragStart = (event: DragEvent) => {
    const { id, workspace_id, parent_document_id: desde } = recap;
    setDraggedConcept(event.dataTransfer, { tipo: 'recap', id, workspace_id, titulo: name, desde });
    event.dataTransfer.effectAllowed = 'copyMove';
  };

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the title is the button; the rest of the row only makes it larger.
    <article
      className={styles.row}
      data-recap={recap.id}
      data-first={isFirst || undefined}
      data-last={isLast || undefined}
      data-open={isOpen || undefined}
      data-marked={isMarked || undefined}
      data-recording={isRecording || undefined}
      data-arrastra={isRecording ? undefined : 'recap'}
      draggable={!isRecording}
      onDragStart={onDragStart}
      onClick={press}
      onContextMenu={onContextMenu}
    >
      {isChoosing ? (
        <span className={styles.tick} aria-hidden="true">
          {isMarked && <Check size={11} strokeWidth={3} />}
        </span>
      ) : (
        !isRecording && (
          <span className={styles.grip}>
            <DragHandleIcon alPasar />
          </span>
        )
      )}
      <Cuando time={timeOfRecap(recap)} />
      <div className={styles.body}>
        <div className={styles.line}>
          <ChatOriginIcon origen={recap.origen_chat} />
          <button
            type="button"
            className={styles.title}
            title={name}
            aria-pressed={isChoosing ? isMarked : undefined}
          >
            {name}
          </button>
          {recap.guardando && <Spinner size="xs" label={traducir('Guardando')} />}
          {isRecording && <span className={styles.recording}>{traducir('grabando')}</span>}
        </div>
        {path && (
          <span className={styles.path} title={path}>
            <Folder size={11} aria-hidden="true" /> {path}
          </span>
        )}
        <EntityChips entities={recap.entities ?? []} />
      </div>
      <RecapBadges recap={recap} counts={counts} />
      <RowName value={name}>
        <IconButton
          size="sm"
          label={traducir('Opciones del recap')}
          className={styles.options}
          onClick={(event) => {
            event.stopPropagation();
            on.menu(recap, event.currentTarget.getBoundingClientRect());
          }}
        >
          <Ellipsis size={15} />
        </IconButton>
      </RowName>
    </article>
  );
});

function Cuando({ time }: { time: number }) {
  return (
    <span className={styles.when}>
      <b>{weekdayOf(time)}</b>
      <span>{escribirFecha(time, { day: 'numeric', month: 'short' })}</span>
      <span>{escribirFecha(time, { hour: '2-digit', minute: '2-digit', hour12: false })}</span>
    </span>
  );
}
