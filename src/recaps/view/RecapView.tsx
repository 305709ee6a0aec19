import type { RowId } from '../../backend/events';
import { traducir } from '../../i18n';
import { BackButton, EditableTitleBar } from '../../items/header';
import { TextoDeLectura } from '../../items/reading';
import type { Document } from '../../records/document';
import { isFullRecord, type Meeting } from '../../records/meeting';
import { Spinner } from '../../ui/Spinner';
import type { RecapPatch } from '../record';
import styles from './RecapView.module.css';
import type { RecapTab } from './tabs';

export interface RecapViewProps {
  /** Without its texts until they have been read. */
  meeting: Meeting;
  /** Those of the workspace. */
  documents: readonly Document[];
  /** The one that is open, which isn't that of a recap that somebody shares. */
  workspaceId: string;
  /** Whether the view is on the screen; one that is hidden leaves the keys alone. */
  isActive?: boolean;
  /** Another `vez` is another wish. */
  pestanaPedida?: { id: RecapTab; vez: number } | null;
  /** Tells what was saved of the recap with this id, which need not be the one that is shown by now. */
  onUpdate: (id: RowId, patch: RecapPatch) => void;
  /** Asks the person first. */
  onDelete?: (id: RowId) => void;
  onBack?: () => void;
}

/** One recap, read, edited and summarised. */
export function RecapView({ meeting, onBack }: RecapViewProps) {
  return (
    <article className={styles.view}>
      <EditableTitleBar
        title={meeting.name || traducir('Sin título')}
        leadingSlot={onBack && <BackButton onClick={onBack} />}
      />
      <div className={styles.body}>
        {isFullRecord(meeting) ? (
          <TextoDeLectura
            content={meeting.notes || meeting.summary || ''}
            isMarkdown={!meeting.notes}
            lectura={{ archivo: (address) => address, documento: () => null }}
          />
        ) : (
          <Spinner label={traducir('Cargando el recap…')} />
        )}
      </div>
    </article>
  );
}
