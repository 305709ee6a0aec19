import type { Herramienta } from '../../src/records/task';
import { beginJourney, type Journey, journeyReply } from '../consent/journey';
import { type ConsentService, endingOnPage } from '../consent/routes';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { announceChange } from '../frame';
import { refuse } from '../refusal';
import { allows, can } from '../rights';
import type { Services } from '../services';
import { ToolError } from './ask';
import { sealTokens, sessionWith, TOOLS } from './grants';
import { readPlaces } from './places';
import { type RemoteSite, TOOL_NAMES, type Tool, type ToolSession } from './tool';

const returnAddressOf = ({ settings }: Services, tool: Herramienta): string =>
  `${settings.publicUrl}/auth/v1/tools/${tool}`;

/** Where somebody allows this server to work with a tool in their name. */
export function beginConnection(
  services: Services,
  asked: { tool: Herramienta; userId: string; workspaceId: string | null },
): Response {
  const { settings } = services;
  const { tool: name, ...whose } = asked;
  const tool = TOOLS[name];
  if (!tool.client(settings)) refuse(409, 'Este servidor no tiene configurada esa integración.');
  const { state, browser } = beginJourney(services, { service: name, ...whose });
  const returnTo = returnAddressOf(services, name);
  return journeyReply(services, tool.authorizationUrl(settings, { state, returnTo }), browser);
}

const consentTo = (tool: Herramienta): ConsentService => ({
  name: TOOL_NAMES[tool],
  finish: (services, begun, code) => finishConnection(services, tool, begun, code),
  end: endingOnPage(tool),
});

export const TOOL_CONSENTS = { clickup: consentTo('clickup'), jira: consentTo('jira') };

/** Keeps what somebody allowed. Fails with a sentence for them. */
async function finishConnection(
  services: Services,
  name: Herramienta,
  { userId, workspaceId }: Journey,
  code: string,
): Promise<void> {
  const { db, settings } = services;
  const tool = TOOLS[name];
  const tokens = await tool.tokensFor(settings, {
    code,
    returnTo: returnAddressOf(services, name),
  });
  const session = sessionWith(services, tool, tokens);
  const account = await tool.whoAmI(session);
  const sealed = sealTokens(services, tokens);
  if (workspaceId === null) {
    await db.run(sql`
      insert into tool_grants (tool, user_id, account_id, account_name, sealed)
      values (${name}, ${userId}, ${account.id}, ${account.name}, ${sealed})
      on conflict (user_id, tool) where workspace_id is null do update
      set account_id = excluded.account_id, account_name = excluded.account_name,
        sealed = excluded.sealed, failure = null, created_at = now()`);
    await db.run(sql`
      update tool_tasks set denied = array_remove(denied, ${userId}::uuid)
      where tool = ${name} and ${userId}::uuid = any(denied)`);
    return;
  }
  // Their role may have changed while they were away.
  if (!(await allows(can('write', workspaceId), { db, userId }))) {
    throw new ToolError('sin_permiso', 'Tu rol en este workspace no alcanza para hacer eso.');
  }
  const sites = await tool.sites(session);
  if (sites.length === 0) throw new ToolError('sin_permiso', 'Esa cuenta no dio acceso a nada.');
  const kept = new Set<string>();
  for (const site of sites) {
    if (await isBetterKept(db, session, { tool, workspaceId, site, account })) {
      kept.add(site.external_id);
    }
  }
  const stored = await db.transaction(async (inside) => {
    const grant = await inside.one<{ id: number }>(sql`
      insert into tool_grants (tool, user_id, workspace_id, account_id, account_name, sealed)
      values (${name}, ${userId}, ${workspaceId}, ${account.id}, ${account.name}, ${sealed})
      on conflict (workspace_id, tool, account_id) where workspace_id is not null do update
      set user_id = excluded.user_id, account_name = excluded.account_name,
        sealed = excluded.sealed, failure = null
      returning id`);
    const found: (RemoteSite & { id: number })[] = [];
    for (const site of sites.filter(({ external_id }) => !kept.has(external_id))) {
      const { id } = await inside.one<{ id: number }>(sql`
        insert into tool_sites (workspace_id, grant_id, tool, external_id, name, url)
        values (${workspaceId}, ${grant.id}, ${name}, ${site.external_id}, ${site.name},
          ${site.url ?? null})
        on conflict (workspace_id, tool, external_id) do update
        set grant_id = excluded.grant_id, name = excluded.name, url = excluded.url
        returning id`);
      found.push({ ...site, id });
    }
    await inside.run(sql`
      delete from tool_grants where workspace_id = ${workspaceId} and tool = ${name}
        and not exists (select from tool_sites where grant_id = tool_grants.id)`);
    return found;
  });
  announceChange(services, workspaceId, 'tasks', 'UPDATE', null);
  await readFirst(services, session, name, stored);
  announceChange(services, workspaceId, 'tool_sites', 'UPDATE', null);
  if (kept.size > 0) {
    throw new ToolError(
      'sin_permiso',
      'Esa cuenta no ve todo lo que se sincroniza: sigue conectada la que ya estaba.',
    );
  }
}

interface Offer {
  tool: Tool;
  workspaceId: string;
  site: RemoteSite;
  account: { id: string };
}

/** Whether the account that a site is connected with works, and sees more of what is in use than this one. */
async function isBetterKept(
  db: Database,
  session: ToolSession,
  { tool, workspaceId, site, account }: Offer,
): Promise<boolean> {
  const used = await db.many<{ external_id: string }>(sql`
    select tool_places.external_id
    from tool_places join tool_sites on tool_sites.id = site_id
    join tool_grants on tool_grants.id = grant_id
    where tool_sites.workspace_id = ${workspaceId} and tool_sites.tool = ${tool.name}
      and tool_sites.external_id = ${site.external_id} and failure is null
      and account_id <> ${account.id} and sync_enabled and not is_gone`);
  if (used.length === 0) return false;
  // What can't be listed isn't seen.
  const places = await tool.places(session, site).catch(() => []);
  const seen = new Set(places.map(({ external_id }) => external_id));
  return used.some(({ external_id }) => !seen.has(external_id));
}

/** So that there is something to choose from at once. What fails is read by the next round. */
async function readFirst(
  { db }: Services,
  session: ToolSession,
  tool: Herramienta,
  sites: (RemoteSite & { id: number })[],
): Promise<void> {
  for (const site of sites) {
    await readPlaces(db, session, TOOLS[tool], site).catch((error) =>
      console.error(`[tools] ${tool}:`, error),
    );
  }
}
