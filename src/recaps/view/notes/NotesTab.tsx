import { RichTextEditor } from '../../../editor';
import { traducir } from '../../../i18n';
import { isEmptyContent } from '../../../records/isEmptyContent';
import { isFullRecord } from '../../../records/meeting';
import { useTheme } from '../../../ui/theme';
import { useOpenRecap } from '../context';
import { RecapLoading } from '../RecapLoading';
import { EscritoDuranteLaReunion } from './EscritoDuranteLaReunion';
import styles from './NotesTab.module.css';
import type { EscritoDuranteLaReunionProps } from './useEscritoDuranteLaReunion';

/** What people wrote during the meeting: here, and elsewhere. */
export function NotesTab({ escrito }: { escrito: EscritoDuranteLaReunionProps }) {
  const { recap, isTogether, person, entities, workspaceId } = useOpenRecap();
  const { theme, isDark } = useTheme();
  if (!isFullRecord(recap)) return <RecapLoading />;
  const hasNotes = !isEmptyContent(recap.user_notes);
  const isElsewhere = escrito.docsDeLaReunion.length > 0 || escrito.diarioDeLaReunion.length > 0;
  return (
    <div className={styles.scroll}>
      <div className={styles.sheet}>
        <EscritoDuranteLaReunion {...escrito} />
        {isElsewhere && hasNotes && <h3 className={styles.own}>{traducir('Notas')}</h3>}
        {!isElsewhere && !hasNotes && (
          <p className={styles.none}>{traducir('Nadie escribió notas durante la reunión.')}</p>
        )}
        {hasNotes && (
          <RichTextEditor
            key={isTogether ? 'live' : 'solo'}
            content={recap.user_notes}
            readOnly
            label={traducir('Notas')}
            collab={
              isTogether
                ? {
                    enabled: true,
                    canEdit: false,
                    user: person,
                    entityType: 'meeting_usernotes',
                    entityId: recap.id,
                  }
                : undefined
            }
            knowledgeEntities={entities}
            theme={theme}
            isDark={isDark}
            workspaceId={workspaceId}
          />
        )}
      </div>
    </div>
  );
}
