import type { ToldOfMerge } from '../../records/entity';
import type { TrashItem, TrashList, TrashType } from '../../records/trash';
import type { ServerReply } from '../caller';
import { notifyDataChanged } from '../dataChanged';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, type Token } from './request';

export type { TrashItem, TrashList, TrashType };

export async function manageTrashList(
  workspaceId: string,
  token?: Token,
  types?: TrashType[],
): Promise<TrashList> {
  const fields = { workspace_id: workspaceId, action: 'list' as const, types };
  return callForData('manage-trash', fields, token) as Promise<TrashList>;
}

export const manageTrashRestore = (
  workspaceId: string,
  type: TrashType,
  id: number,
  token?: Token,
  /** An entity whose name was taken meanwhile becomes a part of the other: who sees more then, as the person was told. */
  told?: ToldOfMerge,
) => change('restore', workspaceId, type, id, token, told);

/** For good. */
export const manageTrashPurge = (workspaceId: string, type: TrashType, id: number, token?: Token) =>
  change('purge', workspaceId, type, id, token);

async function change(
  action: 'restore' | 'purge',
  workspaceId: string,
  type: TrashType,
  id: number,
  token: Token,
  told: ToldOfMerge = {},
): Promise<ServerReply> {
  const reply = await callUntilAnswered(
    'manage-trash',
    { workspace_id: workspaceId, action, type, id, ...told },
    token,
  );
  notifyDataChanged(type, workspaceId);
  return reply;
}
