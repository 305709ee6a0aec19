import { useState } from 'react';
import { updateWorkspaceSettings } from '../backend/calls/workspaces';
import { useAuth } from '../backend/session';
import { sendWindowEvent } from '../backend/windowEvents';
import { useWorkspace } from '../backend/workspace';
import { traducir } from '../i18n';
import { hidesWeekends, type WorkspaceRecord } from '../records/workspace';
import { Checkbox } from '../ui/Field';
import { cambioOptimista } from '../ui/kit';

/** Saved as soon as it is switched. */
export function OcultarFinesDeSemana({ workspace }: { workspace: WorkspaceRecord }) {
  const { getToken } = useAuth();
  const { patchWorkspaceSettings } = useWorkspace();
  const [isOn, setOn] = useState(() => hidesWeekends(workspace.settings));

  const cambiar = (hide_weekends: boolean) =>
    cambioOptimista({
      aplicar: () => setOn(hide_weekends),
      async guardar() {
        await updateWorkspaceSettings(workspace.id, { hide_weekends }, getToken());
        patchWorkspaceSettings(workspace.id, { hide_weekends });
        sendWindowEvent('qv:hide-weekends-changed', {
          workspaceId: workspace.id,
          enabled: hide_weekends,
        });
      },
      deshacer: () => setOn(!hide_weekends),
    });
  return (
    <Checkbox checked={isOn} onChange={(on) => void cambiar(on)}>
      {traducir('Ocultar los fines de semana')}
    </Checkbox>
  );
}
