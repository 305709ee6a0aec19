import type { PanelDeProyectos } from '../../records/projectPanel';
import { callForData, type Token } from './request';

/** The projects and workstreams of a workspace, with what belongs to each. */
export async function traerPanelDeProyectos(workspaceId: string, token?: Token) {
  const fields = { workspace_id: workspaceId };
  return (await callForData<PanelDeProyectos>('panel-proyectos', fields, token)) ?? {};
}
