import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { eventBus } from '../backend/events';
import { useCloseItemOnNav, useReportOpenItem } from '../backend/openItem';
import { useAuth } from '../backend/session';
import { useWindowEvents } from '../backend/useWindowEvents';
import { useWorkspace } from '../backend/workspace';
import { traducir } from '../i18n';
import { panelDeProyectos } from '../items/move/panelDeProyectos';
import { NoSePudoLeer } from '../ui/kit';
import { Spinner } from '../ui/Spinner';
import { Board } from './Board';
import { entradaPedida } from './entries';
import { OpenEntry, type OpenEntryProps } from './OpenEntry';
import styles from './Workstreams.module.css';

type WaysOut = Pick<OpenEntryProps, 'onNavigateToAtlasEntity' | 'onNavigateToDailyNote'>;

interface WorkstreamsViewProps extends WaysOut {
  onNavigateToRecap: (id: number | string) => void;
}

/** Where the time goes, and what each project has open. */
export function WorkstreamsView(ways: WorkstreamsViewProps) {
  const { selectedWorkspaceId } = useWorkspace();
  if (!selectedWorkspaceId) return null;
  return <Workstreams key={selectedWorkspaceId} workspaceId={selectedWorkspaceId} {...ways} />;
}

function Workstreams({ workspaceId, ...ways }: WorkstreamsViewProps & { workspaceId: string }) {
  const { getToken } = useAuth();
  const { data: panel, isError, refetch } = useQuery(panelDeProyectos(workspaceId, getToken));
  const [asked, setAsked] = useState<string | null>(null);
  useFollowedPanel(workspaceId);
  useWindowEvents({ 'qv:abrir-workstream': ({ id }) => setAsked(id) });
  useReportOpenItem('workstream', asked);
  useCloseItemOnNav('workstream', () => setAsked(null));

  if (!panel) {
    return (
      <div className={styles.waiting}>
        {isError ? (
          <NoSePudoLeer
            grande
            texto={traducir('No se pudieron leer los proyectos.')}
            onReintentar={() => void refetch()}
          />
        ) : (
          <Spinner />
        )}
      </div>
    );
  }
  const entry = asked === null ? null : entradaPedida(panel, asked);
  if (entry)
    return (
      <OpenEntry
        workspaceId={workspaceId}
        entry={entry}
        panel={panel}
        {...ways}
        onClose={() => setAsked(null)}
      />
    );
  return (
    <Board
      workspaceId={workspaceId}
      panel={panel}
      isGone={asked !== null}
      onOpen={setAsked}
      onNavigateToRecap={ways.onNavigateToRecap}
    />
  );
}

/** It is counted anew once tasks or the atlas have changed. */
function useFollowedPanel(workspaceId: string) {
  const client = useQueryClient();
  useEffect(() => {
    const reread = (told: { workspaceId?: string | null } = {}) => {
      if (told.workspaceId && told.workspaceId !== workspaceId) return;
      void client.invalidateQueries({ queryKey: ['panel-proyectos', workspaceId] });
    };
    const stops = [
      eventBus.on('tasks:updated', reread),
      eventBus.on('workspace:entities:changed', reread),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [client, workspaceId]);
}
