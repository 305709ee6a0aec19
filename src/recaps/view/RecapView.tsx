import { useMemo, useState } from 'react';
import type { RowId } from '../../backend/events';
import { ENTITIES, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { useMayIn } from '../../backend/workspace';
import type { Document } from '../../records/document';
import type { Meeting } from '../../records/meeting';
import { colorDeNombre } from '../../ui/coloursByText';
import type { RecapPatch } from '../record';
import { accessTo } from './access';
import { type OpenRecap, OpenRecapContext } from './context';
import { RecapParts } from './RecapParts';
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
  /** Given where the texts could not be read. */
  onRetry?: (() => void) | undefined;
  /** Tells what was saved of the recap with this id, which need not be the one that is shown by now. */
  onUpdate: (id: RowId, patch: RecapPatch) => void;
  /** Asks the person first. */
  onDelete?: (id: RowId) => void;
  onBack?: () => void;
}

/**
 * One recap, read, edited and summarised. Another one gets a view of its own, so that nothing which
 * returns late lands in it; only the tab stays.
 */
export function RecapView({ pestanaPedida, ...props }: RecapViewProps) {
  const [tab, setTab] = useState<RecapTab>(pestanaPedida?.id ?? 'summary');
  const [wish, setWish] = useState(pestanaPedida?.vez);
  if (pestanaPedida && pestanaPedida.vez !== wish) {
    setWish(pestanaPedida.vez);
    setTab(pestanaPedida.id);
  }
  return <Provided key={String(props.meeting.id)} {...props} wanted={tab} onTab={setTab} />;
}

interface TabChoice {
  wanted: RecapTab;
  onTab: (tab: RecapTab) => void;
}

function Provided({
  meeting: recap,
  documents,
  workspaceId,
  isActive = true,
  onRetry,
  onUpdate,
  ...view
}: Omit<RecapViewProps, 'pestanaPedida'> & TabChoice) {
  const { user } = useAuth();
  const { rows: entities } = useRows(ENTITIES, workspaceId);
  const mayWrite = useMayIn(recap.workspace_id, 'write');
  const open = useMemo<OpenRecap>(
    () => ({
      ...accessTo(recap, documents, mayWrite),
      recap,
      documents,
      workspaceId,
      isActive,
      onRetry,
      entities,
      person: {
        name: user?.full_name || user?.email?.split('@')[0],
        color: colorDeNombre(user?.id),
      },
      update: (patch) => onUpdate(recap.id, patch),
    }),
    [recap, documents, workspaceId, isActive, onRetry, entities, mayWrite, user, onUpdate],
  );
  return (
    <OpenRecapContext value={open}>
      <RecapParts {...view} />
    </OpenRecapContext>
  );
}
