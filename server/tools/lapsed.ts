import type { Herramienta } from '../../src/records/task';
import { sql } from '../database/sql';
import { announceChange } from '../frame';
import { reach } from '../reaching/reach';
import type { Services } from '../services';
import { TOOL_NAMES } from './tool';

const LAPSED: Record<Herramienta, string> = {
  clickup: 'ClickUp dejó de autorizar este workspace: volvé a conectarlo',
  jira: 'Jira dejó de autorizar este sitio: volvé a conectarlo',
};

interface Lapsed {
  id: number;
  tool: Herramienta;
}

/** Its tasks can only be read from now on. Whoever connected the workspace is told: it is their account. */
export async function markDown(services: Services, { id, tool }: Lapsed): Promise<void> {
  const marked = await services.db.maybe<{ workspace_id: string | null; user_id: string }>(sql`
    update tool_grants set failure = ${LAPSED[tool]} where id = ${id} and failure is null
    returning workspace_id, user_id`);
  if (!marked?.workspace_id) return;
  const { workspace_id: workspaceId, user_id: userId } = marked;
  announceChange(services, workspaceId, 'tasks', 'UPDATE', null);
  services.background.run('lapsed', () => tellLapsed(services, userId, tool, workspaceId));
}

const tellLapsed = (services: Services, userId: string, tool: Herramienta, workspaceId: string) =>
  reach(services, userId, {
    kind: 'integracion_caida',
    say: (language) =>
      language === 'en'
        ? {
            title: `${TOOL_NAMES[tool]} got disconnected`,
            body: 'Its tasks no longer sync. Connect it again in the workspace settings.',
          }
        : {
            title: `Se desconectó ${TOOL_NAMES[tool]}`,
            body: 'Sus tareas ya no se sincronizan. Volvé a conectarlo en la configuración del workspace.',
          },
    query: `reconectar=${tool}&ws=${workspaceId}`,
    pagesFirst: 'in view',
  });
