import { Sparkles } from 'lucide-react';
import type { RefObject } from 'react';
import { TextareaHighlightOverlay } from '../../../editor/together/TextareaHighlightOverlay';
import { traducir } from '../../../i18n';
import { AreaDeTranscripcion } from '../../../items/transcript';
import { Button } from '../../../ui/Button';
import { Spinner } from '../../../ui/Spinner';
import { useTheme } from '../../../ui/theme';
import { useOpenRecap } from '../context';
import { RecapLoading } from '../RecapLoading';
import { ANOTHER_RUNNING, type Summarizing } from '../summary/useSummarize';
import styles from './TranscriptTab.module.css';
import type { Transcript } from './useTranscript';

interface TranscriptTabProps {
  transcript: Transcript;
  area: RefObject<HTMLTextAreaElement | null>;
  summarizing: Summarizing;
  onWantSummary: () => void;
}

/** What was said, to read. */
export function TranscriptTab({
  transcript,
  area,
  summarizing,
  onWantSummary,
}: TranscriptTabProps) {
  const { isDark } = useTheme();
  const { canEdit } = useOpenRecap();
  const { text, remoteCursors, publishCursor } = transcript;
  if (!transcript.isRead) return <RecapLoading />;
  const { job, isRunning, isAnotherRunning, canStart } = summarizing;
  const hasText = text.trim() !== '';
  return (
    <>
      <header className={styles.bar}>
        {canEdit && (
          <Button
            size="sm"
            icon={isRunning ? <Spinner size="xs" /> : <Sparkles size={13} />}
            // It keeps the keyboard meanwhile.
            disabled={!canStart && !isRunning}
            aria-disabled={isRunning || undefined}
            title={isAnotherRunning ? ANOTHER_RUNNING : undefined}
            onClick={onWantSummary}
          >
            {isRunning ? traducir('Generando resumen...') : traducir('Generar resumen con IA')}
          </Button>
        )}
        {job?.estado === 'error' && (
          <span role="alert" className={styles.error}>
            {job.error}
          </span>
        )}
        {!hasText && <em>{traducir('Sin transcripción disponible')}</em>}
      </header>
      <div className={styles.scroll}>
        <div className={styles.sheet}>
          <AreaDeTranscripcion
            ref={area}
            value={text}
            placeholder={traducir('Sin transcripción disponible')}
            aria-label={traducir('Transcripción')}
            onSelect={publishCursor}
            onKeyUp={publishCursor}
            onClick={publishCursor}
          />
          <TextareaHighlightOverlay
            textareaRef={area}
            text={text}
            cursors={remoteCursors}
            isDark={isDark}
          />
        </div>
      </div>
    </>
  );
}
