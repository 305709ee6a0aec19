import { Hono } from 'hono';
import { bearerOf, identify } from '../auth/identify';
import { column, join, sql } from '../database/sql';
import { jsonOf } from '../json';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { addClientErrors } from './clientErrors';
import { readFilters, readOrder, readSelection } from './filters';
import { callProcedure } from './procedures';
import { tables } from './tables';

const MAX_ROWS = 1000;

/** Reading tables by their address, for the few places that do. */
export function restRoutes(services: Services): Hono {
  const { db } = services;
  const routes = new Hono();

  routes.post('/client_errors', ({ req }) => addClientErrors(services, req.raw));

  routes.post('/rpc/:name', async ({ req }) => {
    const user = await identify(services, bearerOf(req.raw));
    await callProcedure(services, user.id, req.param('name'), await jsonOf(req));
    return Response.json({ success: true });
  });

  routes.get('/:table', async ({ req }) => {
    const user = await identify(services, bearerOf(req.raw));
    const name = req.param('table');
    const table = tables.get(name);
    if (!table) return refuse(404, `No existe la tabla "${name}".`);

    const query = new URL(req.url).searchParams;
    const own = sql`
      workspace_id in (select workspace_id from workspace_members where user_id = ${user.id})`;
    const chosen = sql`${column(name)} where ${join([own, ...readFilters(table, query)], ' and ')}`;
    const headers = new Headers();
    if (/count=exact/.test(req.header('prefer') ?? '')) {
      const { count } = await db.one<{ count: number }>(
        sql`select count(*) as count from ${chosen}`,
      );
      headers.set('content-range', `*/${count}`);
    }
    if (req.raw.method === 'HEAD') return new Response(null, { headers });

    const rows = await db.many(sql`
      select ${readSelection(table, query.get('select'))} from ${chosen}
      ${readOrder(table, query.get('order'))}
      limit ${wholeNumber(query, 'limit', MAX_ROWS)} offset ${wholeNumber(query, 'offset', 0)}`);
    return Response.json(rows, { headers });
  });

  return routes;
}

function wholeNumber(query: URLSearchParams, name: string, fallback: number): number {
  const text = query.get(name) ?? String(fallback);
  if (!/^\d{1,9}$/.test(text)) refuse(400, `"${name}" tiene que ser un número.`);
  return name === 'limit' ? Math.min(Number(text), MAX_ROWS) : Number(text);
}
