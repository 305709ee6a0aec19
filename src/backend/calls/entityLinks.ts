import type { KnowledgeEntity } from '../../records/entity';
import { callServerFunction } from '../caller';
import type { Fields } from '../contract';
import { callUntilAnswered } from '../untilAnswered';
import type { Token } from './request';

/** Links between a person of an atlas and an account. */

type Id = number | string;

/** A link that waits for the user, or one that a workspace made. */
export type PersonLink = Pick<KnowledgeEntity, 'canonical_name'> &
  Partial<Pick<KnowledgeEntity, 'linked_email' | 'link_status' | 'link_permission'>> & {
    id: number;
  };

const read = (fields: Fields<'link-entity-user'>, token: Token) =>
  callServerFunction('link-entity-user', fields, token);

const change = (fields: Fields<'link-entity-user'>, token: Token) =>
  callUntilAnswered('link-entity-user', fields, token);

/** Whether somebody has an account with this address. */
export const linkEntityUserResolve = (email: string, token?: Token) =>
  read({ action: 'resolve', email }, token) as Promise<{ found: boolean; name?: string | null }>;

export const linkEntityUserInvite = (
  workspaceId: string,
  entityId: Id,
  email: string,
  token?: Token,
  permission: 'edit' | 'view' = 'edit',
) => {
  const fields = { workspace_id: workspaceId, entity_id: entityId, email, permission };
  return change({ action: 'invite', ...fields }, token) as Promise<
    Pick<KnowledgeEntity, 'linked_email' | 'link_status' | 'linked_user_id' | 'link_permission'>
  >;
};

export const linkEntityUserUnlink = (workspaceId: string, entityId: Id, token?: Token) =>
  change({ action: 'unlink', workspace_id: workspaceId, entity_id: entityId }, token);

/** What comes with the link shows up in the given workspace of the user. */
export const linkEntityUserRespond = (
  entityId: Id,
  accept: boolean,
  token?: Token,
  workspaceId?: string | null,
) =>
  change(
    {
      action: accept ? 'accept' : 'decline',
      entity_id: entityId,
      workspace_id: workspaceId ?? null,
    },
    token,
  );

/** Those that others made and that wait for the user's answer. */
export async function linkEntityUserPendingForMe(token?: Token) {
  const reply = await read({ action: 'pending_for_me' }, token);
  return (reply as { items: PersonLink[] }).items;
}

export async function linkEntityUserListWorkspaceLinks(workspaceId: string, token?: Token) {
  const reply = await read({ action: 'list_workspace_links', workspace_id: workspaceId }, token);
  return (reply as { items: PersonLink[] }).items;
}
