import { z } from 'zod';
import { json, type SqlText, sql } from '../database/sql';
import { announceChange } from '../frame';
import { HIDDEN_LINES } from '../limits';
import { refuse } from '../refusal';
import { can } from '../rights';
import type { Services } from '../services';
import { requireRoomForTexts } from '../storage/textQuota';

const sentWith = z.object({
  p_workspace_id: z.string(),
  p_date: z.iso.date(),
  p_ocultos: z
    .array(z.unknown())
    .max(5000)
    .refine((list) => JSON.stringify(list).length <= HIDDEN_LINES)
    .default([]),
});

/** The changes of a day's note that the application asks for without a named function. */
const procedures = new Map<string, (sent: z.infer<typeof sentWith>) => SqlText>([
  [
    'mark_auto_close_attempt',
    ({ p_workspace_id, p_date }) => sql`
      update daily_notes
      set auto_close_attempts = auto_close_attempts + 1, auto_close_attempted_at = now()
      where workspace_id = ${p_workspace_id} and date = ${p_date} returning id`,
  ],
  [
    'guardar_ocultos_del_dia',
    ({ p_workspace_id, p_date, p_ocultos }) => sql`
      insert into daily_notes (workspace_id, date, ocultos)
      values (${p_workspace_id}, ${p_date}, ${json(p_ocultos)})
      on conflict (workspace_id, date) do update set ocultos = excluded.ocultos returning id`,
  ],
]);

export async function callProcedure(
  services: Services,
  userId: string,
  name: string,
  sent: unknown,
): Promise<void> {
  const change = procedures.get(name);
  if (!change) return refuse(404, `No existe el procedimiento "${name}".`);
  const { data } = sentWith.safeParse(sent);
  if (!data) return refuse(400, 'Faltan el workspace o la fecha.');
  const { db } = services;
  const workspaceId = await can('write', data.p_workspace_id)({ db, userId });
  const { length } = JSON.stringify(data);
  await requireRoomForTexts(db, services.settings, workspaceId, length);
  announceChange(services, workspaceId, 'daily_notes', 'UPDATE', await db.ids(change(data)));
}
