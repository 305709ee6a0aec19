import { DOCUMENTS, useRows } from '../../backend/lists';
import { traducir } from '../../i18n';
import { useRecap } from '../record';
import { RecapView } from '../view';
import type { RecapsSectionProps } from './RecapsSection';
import { RECAPS } from './recapsList';
import { useOpenRecap } from './useOpenRecap';

interface RecapsScreenProps extends RecapsSectionProps {
  workspaceId: string;
}

export function RecapsScreen({ workspaceId, isActive, ...props }: RecapsScreenProps) {
  const { rows: recaps } = useRows(RECAPS, workspaceId);
  const { rows: documents } = useRows(DOCUMENTS, workspaceId);
  const opened = useOpenRecap({
    id: props.initialMeetingId,
    tab: props.initialMeetingTab,
    onTaken: props.onInitialMeetingConsumed,
  });
  const row = recaps.find(({ id }) => String(id) === String(opened.id));
  const { recap, patch } = useRecap(opened.id, row);

  if (recap) {
    return (
      <RecapView
        meeting={recap}
        pestanaPedida={opened.pestanaPedida}
        onUpdate={patch}
        onBack={() => opened.open(null)}
        {...{ documents, workspaceId, isActive }}
      />
    );
  }
  return (
    <ul>
      {recaps.slice(0, 100).map(({ id, name }) => (
        <li key={id}>
          <button type="button" onClick={() => opened.open(id)}>
            {name || traducir('Sin título')}
          </button>
        </li>
      ))}
    </ul>
  );
}
