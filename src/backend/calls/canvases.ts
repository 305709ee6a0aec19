import type { Canvas } from '../../records/canvas';
import { callForData, type Token } from './request';

export async function getCanvases(workspaceId: string, token?: Token, search?: string) {
  const fields = { workspace_id: workspaceId, search: search || undefined };
  return (await callForData<Canvas[]>('get-canvases', fields, token, 'GET')) || [];
}
