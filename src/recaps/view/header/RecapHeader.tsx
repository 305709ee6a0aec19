import { EllipsisVertical, Search, Sparkles } from 'lucide-react';
import type { ReactNode } from 'react';
import type { FindReplace } from '../../../editor/find';
import { traducir } from '../../../i18n';
import { useChangeItem } from '../../../items/changes';
import { BackButton, EditableTitleBar, useTitleEditing } from '../../../items/header';
import { PresenciaAvatares } from '../../../items/presence';
import { IconButton } from '../../../ui/Button';
import type { Ancla } from '../../../ui/kit';
import { Spinner } from '../../../ui/Spinner';
import { ChatOriginIcon } from '../../ChatOriginIcon';
import { useOpenRecap } from '../context';
import { ANOTHER_RUNNING, type Summarizing } from '../summary/useSummarize';

interface RecapHeaderProps {
  summarizing: Summarizing;
  find: FindReplace;
  /** Whether the last words are safe. */
  saving: ReactNode;
  readAloud: ReactNode;
  onWantSummary: () => void;
  onBack?: () => void;
  /** The menu of the recap, at the button. */
  onOptions: (ancla: Ancla) => void;
}

export function RecapHeader(props: RecapHeaderProps) {
  const { summarizing, find, saving, readAloud, onWantSummary, onBack, onOptions } = props;
  const { recap, canEdit } = useOpenRecap();
  const title = useRecapTitle();
  return (
    <EditableTitleBar
      {...title}
      title={recap.name || traducir('Sin título')}
      onTitleFocus={canEdit ? title.onTitleFocus : undefined}
      leadingSlot={
        <>
          {onBack && <BackButton title={traducir('Volver al listado')} alternativa={onBack} />}
          <ChatOriginIcon origen={recap.origen_chat} size={16} />
        </>
      }
      additionalControls={
        <>
          <PresenciaAvatares presenceKey={`meeting-${recap.id}`} />
          {saving}
          {summarizing.hasTranscript && canEdit && (
            <IconButton
              size="sm"
              label={
                summarizing.isAnotherRunning ? ANOTHER_RUNNING : traducir('Generar resumen con IA')
              }
              // It keeps the keyboard meanwhile.
              disabled={!summarizing.canStart && !summarizing.isRunning}
              aria-disabled={summarizing.isRunning || undefined}
              onClick={onWantSummary}
            >
              {summarizing.isRunning ? (
                <Spinner size="xs" color="current" />
              ) : (
                <Sparkles size={15} />
              )}
            </IconButton>
          )}
          {readAloud}
          <IconButton
            size="sm"
            label={traducir('Buscar (Ctrl+F)')}
            aria-pressed={find.findOpen}
            onClick={() => (find.findOpen ? find.closeFindBar() : find.openFindBar())}
          >
            <Search size={15} />
          </IconButton>
          <IconButton
            size="sm"
            label={traducir('Opciones')}
            aria-haspopup="menu"
            onClick={({ currentTarget }) => onOptions(currentTarget.getBoundingClientRect())}
          >
            <EllipsisVertical size={15} />
          </IconButton>
        </>
      }
    />
  );
}

function useRecapTitle() {
  const { recap, workspaceId, update } = useOpenRecap();
  const { saveItem } = useChangeItem(workspaceId);
  return useTitleEditing(recap.name ?? '', async (name) => {
    await saveItem({ type: 'recap', id: recap.id }, { name });
    update({ name });
  });
}
