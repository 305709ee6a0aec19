import type { KnowledgeEntity } from '../../records/entity';
import { callServerFunction, type ServerReply } from '../caller';
import { callUntilAnswered } from '../untilAnswered';
import type { Token } from './request';

/** Links between a person of an atlas and an account. */

type Id = number | string;

/** A link that waits for the user, or one that a workspace made. */
export type PersonLink = Pick<KnowledgeEntity, 'canonical_name'> &
  Partial<Pick<KnowledgeEntity, 'linked_email' | 'link_status' | 'link_permission'>> & {
    id: number;
  };

const linkEntityUser =
  (call: typeof callUntilAnswered) =>
  <Fields extends object = object>(action: string, fields: object, token: Token) =>
    call<ServerReply<unknown, Fields>>('link-entity-user', { action, ...fields }, token);

const read = linkEntityUser(callServerFunction);
const change = linkEntityUser(callUntilAnswered);

/** Whether somebody has an account with this address. */
export const linkEntityUserResolve = (email: string, token?: Token) =>
  read<{ found?: boolean; name?: string | null; email?: string }>('resolve', { email }, token);

export const linkEntityUserInvite = (
  workspaceId: string,
  entityId: Id,
  email: string,
  token?: Token,
  permission: 'edit' | 'view' = 'edit',
) =>
  change<
    Pick<KnowledgeEntity, 'linked_email' | 'link_status' | 'linked_user_id' | 'link_permission'>
  >('invite', { workspace_id: workspaceId, entity_id: entityId, email, permission }, token);

export const linkEntityUserUnlink = (workspaceId: string, entityId: Id, token?: Token) =>
  change('unlink', { workspace_id: workspaceId, entity_id: entityId }, token);

/** What comes with the link shows up in the given workspace of the user. */
export const linkEntityUserRespond = (
  entityId: Id,
  accept: boolean,
  token?: Token,
  workspaceId?: string | null,
) =>
  change(
    accept ? 'accept' : 'decline',
    { entity_id: entityId, workspace_id: workspaceId ?? null },
    token,
  );

export async function linkEntityUserListWorkspaceLinks(workspaceId: string, token?: Token) {
  const reply = await read<{ items?: PersonLink[] }>(
    'list_workspace_links',
    { workspace_id: workspaceId },
    token,
  );
  return reply.items || [];
}
