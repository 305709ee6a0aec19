/*
 * Creates, lists and revokes API tokens. Each token rests on a session row of its own, and
 * revoking it means deleting that session. The database keeps a hash and a short prefix, so the
 * reply to the creation is the only one here that carries the token itself.
 */
import { randomBytes } from 'node:crypto';
import { z } from 'zod';
import { API_TOKEN_PREFIX, API_TOKEN_TYPES, type ApiToken } from '../../src/records/apiToken';
import { hashApiToken } from '../auth/apiTokens';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace } from '../input';
import { refuse } from '../refusal';
import { can, isUuid } from '../rights';

/**
 * Shared by creation and listing; token_hash is left out so that it reaches no client.
 */
const listed = sql`id, name, token_type, token_prefix, created_at, last_used_at`;

export const createApiToken = serverFunction({
  name: 'create-api-token',
  input: inWorkspace.extend({
    name: z.string().trim().min(1).max(200),
    token_type: z.enum(API_TOKEN_TYPES).default('mcp'),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, user, workspaceId, input }) {
    // 32 random bytes give 43 base64url characters after the fixed prefix.
    const token = API_TOKEN_PREFIX + randomBytes(32).toString('base64url');
    // One statement inserts the session and the token that refers to it, so neither can exist
    // without the other. The stored prefix is the fixed part plus the first six random characters.
    const record = await db.one<ApiToken>(sql`
      with session as (insert into sessions (user_id, kind) values (${user.id}, 'token') returning id)
      insert into api_tokens
        (user_id, session_id, workspace_id, name, token_type, token_hash, token_prefix)
      select ${user.id}, id, ${workspaceId}, ${input.name}, ${input.token_type},
        ${hashApiToken(token)}, ${token.slice(0, API_TOKEN_PREFIX.length + 6)}
      from session returning ${listed}`);
    return { ...record, token };
  },
});

export const listApiTokens = serverFunction({
  name: 'list-api-tokens',
  method: 'GET',
  input: inWorkspace.extend({ token_type: z.string().optional() }),
  right: ({ workspace_id }) => can('read', workspace_id),
  // Shows only the caller's own tokens, even to other members of the workspace. An unknown
  // token_type gives an empty list, not an input error.
  run: ({ db, user, workspaceId, input }) =>
    db.many<ApiToken>(sql`
      select ${listed} from api_tokens
      where user_id = ${user.id} and workspace_id = ${workspaceId}
        ${input.token_type ? sql`and token_type = ${input.token_type}` : sql``}
      order by created_at desc`),
});

export const revokeApiToken = serverFunction({
  name: 'revoke-api-token',
  input: z.object({ token_id: z.string() }),
  async run({ db, user, input }) {
    // The id is checked first because PostgreSQL raises an error when it compares a uuid with
    // malformed text. A malformed, missing, already revoked or foreign id all end in the same 404.
    const gone =
      isUuid(input.token_id) &&
      (await db.run(sql`
        delete from sessions using api_tokens
        where sessions.id = session_id and api_tokens.id = ${input.token_id}
          and api_tokens.user_id = ${user.id}`));
    if (!gone) refuse(404, 'Ese token no existe o ya fue revocado.');
  },
});
