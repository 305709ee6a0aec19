import type { ZodType } from 'zod';
import { z } from 'zod';
import type { Herramienta } from '../../src/records/task';
import { seal, unseal } from '../auth/sealing';
import { sql } from '../database/sql';
import { knownZone } from '../localTime';
import type { Services } from '../services';
import { askTool, refusalOf, ToolError } from './ask';
import { clickup } from './clickup';
import { jira } from './jira';
import { markDown } from './lapsed';
import type { Tokens, Tool, ToolSession } from './tool';

export const TOOLS: Record<Herramienta, Tool> = { clickup, jira };

const SEAL = 'outside tools';
const tokensShape = z.object({ access: z.string(), refresh: z.string().optional() });

export const sealTokens = ({ secrets }: Services, tokens: Tokens): string =>
  seal(secrets, SEAL, JSON.stringify(tokens));

const readTokens = ({ secrets }: Services, sealed: string): Tokens =>
  tokensShape.parse(JSON.parse(unseal(secrets, SEAL, sealed)));

/** Speaks with a tool with tokens that nobody keeps yet. */
export const sessionWith = (
  { settings }: Services,
  tool: Tool,
  tokens: Tokens,
  who: Pick<ToolSession, 'accountId' | 'zones'> = { accountId: '', zones: [] },
): ToolSession => ({
  ...who,
  ask: (shape, method, path, body) =>
    askTool(shape, `${tool.address(settings)}${path}`, { method, token: tokens.access, body }),
});

interface Grant {
  id: number;
  tool: Herramienta;
  account_id: string;
  sealed: string;
  zones: string[];
}

/** Speaks with a tool in the name of whoever allowed it. Tokens that wore out are renewed on the way. */
export async function openSession(services: Services, grantId: number): Promise<ToolSession> {
  const grant = await services.db.one<Grant>(sql`
    select id, tool, account_id, sealed, array(
        select timezone from profiles
        where timezone is not null and (user_id = tool_grants.user_id or user_id in (
          select user_id from workspace_members where workspace_id = tool_grants.workspace_id))
        order by user_id <> tool_grants.user_id, user_id) as zones
    from tool_grants where id = ${grantId}`);
  const tool = TOOLS[grant.tool];
  const who = { accountId: grant.account_id, zones: [...new Set(grant.zones.map(knownZone))] };
  let session = sessionWith(services, tool, readTokens(services, grant.sealed), who);
  const ask = async <Answer>(
    shape: ZodType<Answer>,
    ...question: [method: string, path: string, body?: object]
  ): Promise<Answer> => {
    try {
      return await session.ask(shape, ...question);
    } catch (error) {
      if (!isLapsed(error)) throw error;
      await requireLapsed(tool, session);
      session = sessionWith(services, tool, await renewedTokens(services, tool, grant), who);
    }
    try {
      return await session.ask(shape, ...question);
    } catch (error) {
      if (!isLapsed(error)) throw error;
      await requireLapsed(tool, session);
      await markDown(services, grant);
      throw error;
    }
  };
  return { ...who, ask };
}

/** Tools also answer that they don't know somebody where it is one list that they may not see. */
async function requireLapsed(tool: Tool, session: ToolSession): Promise<void> {
  try {
    await tool.whoAmI(session);
  } catch (error) {
    if (isLapsed(error)) return;
    throw error;
  }
  throw refusalOf(403);
}

const isLapsed = (error: unknown) => error instanceof ToolError && error.trouble === 'caida';

async function renewedTokens(services: Services, tool: Tool, grant: Grant): Promise<Tokens> {
  const { db, settings } = services;
  const { sealed } = await db.one<{ sealed: string }>(sql`
    select sealed from tool_grants where id = ${grant.id}`);
  const stored = readTokens(services, sealed);
  // Somebody else renewed or connected it meanwhile.
  if (sealed !== grant.sealed) {
    grant.sealed = sealed;
    return stored;
  }
  try {
    if (!tool.renew || !stored.refresh) throw new ToolError('caida', 'Nothing to renew it with');
    const tokens = { ...stored, ...(await tool.renew(settings, stored)) };
    grant.sealed = sealTokens(services, tokens);
    await db.run(sql`update tool_grants set sealed = ${grant.sealed} where id = ${grant.id}`);
    return tokens;
  } catch (error) {
    if (!(error instanceof ToolError) || error.trouble === 'ocupada') throw error;
    await markDown(services, grant);
    throw new ToolError('caida', 'La conexión venció: hay que volver a conectarla.');
  }
}
