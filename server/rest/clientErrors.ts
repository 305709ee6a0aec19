import { z } from 'zod';
import { bearerOf, identify } from '../auth/identify';
import { sql, storableJson } from '../database/sql';
import { jsonOf } from '../json';
import { Refusal, refuse } from '../refusal';
import type { Services } from '../services';

/** Anybody may send them, so neither one row nor all of them may grow without end. */
const KEPT = 10_000;
const MAX_ROWS = 20;
const MAX_EXTRA = 20_000;

const text = (longest: number) =>
  z
    .string()
    .transform((written) => written.replaceAll('\0', '').slice(0, longest))
    .nullish()
    .catch(null);

const row = z.object({
  message: text(2000),
  stack: text(8000),
  component_stack: text(8000),
  source: text(100),
  url: text(2000),
  user_agent: text(500),
  user_id: z.uuid().nullish().catch(null),
  workspace_id: z.uuid().nullish().catch(null),
  app_version: text(50),
  extra: z.record(z.string(), z.unknown()).nullish().catch(null),
});

export async function addClientErrors(services: Services, request: Request): Promise<Response> {
  const sent: unknown = await jsonOf(request);
  const { data: rows } = z.array(row).min(1).max(MAX_ROWS).safeParse([sent].flat());
  if (!rows) return refuse(400, 'Faltan los datos del error.');
  const sender = await senderOf(services, request);
  const { db } = services;
  for (const { extra, user_id, ...error } of rows) {
    const told = extra && storableJson(extra);
    await db.run(sql`
      insert into client_errors (message, stack, component_stack, source, url, user_agent, user_id,
        workspace_id, app_version, extra)
      values (${error.message || 'Error desconocido'}, ${error.stack}, ${error.component_stack},
        ${error.source}, ${error.url}, ${error.user_agent}, ${sender ?? user_id},
        ${error.workspace_id}, ${error.app_version},
        ${told && told.length <= MAX_EXTRA ? told : null})`);
  }
  await db.run(
    sql`delete from client_errors where id <= (select max(id) from client_errors) - ${KEPT}::int`,
  );
  return new Response(null, { status: 201 });
}

/** Pages report under the public key as well, and with a token that is just what went wrong. */
async function senderOf(services: Services, request: Request): Promise<string | null> {
  try {
    return (await identify(services, bearerOf(request))).id;
  } catch (error) {
    if (error instanceof Refusal) return null;
    throw error;
  }
}
