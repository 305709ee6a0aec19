import type { Canvas } from '../../records/canvas';
import { notifyDataChanged } from '../dataChanged';
import type { RowId } from '../events';
import { flushTypedTexts } from '../typedText';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, changeForData, changesLists, type Token } from './request';

/** Without their scenes. */
export async function getCanvases(workspaceId: string, token?: Token, search?: string) {
  const fields = { workspace_id: workspaceId, search: search || undefined };
  return (await callForData('get-canvases', fields, token, 'GET')) || [];
}

/** Some of them, as the server has them now. */
export const getCanvasesByIds = async (workspaceId: string, ids: readonly RowId[], token?: Token) =>
  (await callForData('get-canvases', { workspace_id: workspaceId, ids }, token, 'GET')) ?? [];

/** With its scene, and all of its pictures unless some are named. */
export const getCanvas = (id: number, token?: Token, pictures?: readonly string[]) =>
  callForData('get-canvas', { id, pictures: pictures?.join() }, token, 'GET');

export async function createCanvas(
  workspaceId: string,
  name: string,
  token?: Token,
  parentId?: number | null,
) {
  const fields = { workspace_id: workspaceId, name, parent_document_id: parentId || undefined };
  const data = await changeForData('create-canvas', fields, token);
  notifyDataChanged('canvas', workspaceId);
  return data;
}

type CanvasFields = Partial<Pick<Canvas, 'name' | 'parent_document_id' | 'order'>> & {
  content?: NonNullable<Canvas['content']>;
};

export async function updateCanvas(
  workspaceId: string,
  id: number,
  fields: CanvasFields,
  token?: Token,
) {
  const body = { workspace_id: workspaceId, id, ...fields };
  const data = await changeForData('update-canvas', body, token, 'PUT');
  if (changesLists(fields)) notifyDataChanged('canvas', workspaceId);
  return data;
}

/** Without a parent it moves to the top. */
export const moveCanvas = (
  workspaceId: string,
  id: number,
  parentId?: number | null,
  token?: Token,
) => updateCanvas(workspaceId, id, { parent_document_id: parentId ?? null }, token);

/**
 * To the trash. Announced at once, and again when it is done: lists that reloaded in between have
 * found the canvas still there.
 */
export async function deleteCanvas(workspaceId: string, id: number, token?: Token) {
  notifyDataChanged('canvas', workspaceId);
  const fields = { workspace_id: workspaceId, id };
  const reply = await callUntilAnswered('delete-canvas', fields, token, 'DELETE');
  notifyDataChanged('canvas', workspaceId);
  return reply;
}

export async function duplicateCanvas(workspaceId: string, id: number, token?: Token) {
  // Also what was drawn a moment ago.
  await flushTypedTexts();
  const fields = { workspace_id: workspaceId, id };
  const data = await changeForData('duplicate-canvas', fields, token);
  notifyDataChanged('canvas', workspaceId);
  return data;
}

/** Reads a photographed page: a title and a text for a "captura", rich content for a "document". */
export const processHandwritten = (
  workspaceId: string,
  imageBase64: string,
  mimeType: string,
  type: 'captura' | 'document',
  token?: Token,
) =>
  callForData(
    'process-handwritten',
    { workspace_id: workspaceId, image_base64: imageBase64, mime_type: mimeType, type },
    token,
  );
