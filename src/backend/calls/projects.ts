import type { LecturaDelPanel, PanelDeProyectos } from '../../records/projectPanel';
import { callForData, type Token } from './request';

/** The projects and workstreams of a workspace, with what belongs to each. */
export async function traerPanelDeProyectos(workspaceId: string, token?: Token) {
  const fields = { workspace_id: workspaceId };
  return (await callForData<PanelDeProyectos>('panel-proyectos', fields, token)) ?? {};
}

/** The same, and what the recaps say of its tasks. */
export async function leerPanelDeProyectos(workspaceId: string, token?: Token) {
  const fields = { workspace_id: workspaceId, lectura: true };
  const data = await callForData<{ panel: PanelDeProyectos; lectura: LecturaDelPanel }>(
    'panel-proyectos',
    fields,
    token,
  );
  return data ?? { panel: {}, lectura: null };
}
