import { textoDeRenglones } from '../../src/records/lines/noteText';
import { cuandoDice, horaDeAviso, leerRecordatorios } from '../../src/records/lines/reminders';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { writtenIn } from '../dateOrder';

interface Note {
  workspaceId: string;
  date: string;
  content: string;
  /** Who wrote what is new in it. */
  userId: string;
}

/** Makes the reminders of a day match its note. A time that has passed already rings no more. */
export async function keepReminders(
  db: Database,
  { workspaceId, date, content, userId }: Note,
): Promise<void> {
  const reminders = leerRecordatorios(textoDeRenglones(content));
  const written = reminders.some(({ dia }) => dia) ? await writtenIn(db, workspaceId, date) : date;
  const wanted = reminders.flatMap((reminder) => {
    const at = horaDeAviso(reminder, written);
    return at
      ? { ...at, text: reminder.texto, line: `${cuandoDice(reminder)} ${reminder.texto}` }
      : [];
  });
  const ofDay = sql`workspace_id = ${workspaceId} and date = ${date}`;
  const lines = wanted.map(({ line }) => line);
  await db.run(sql`delete from note_reminders where ${ofDay} and not line = any(${lines})`);
  const known = new Set(
    (await db.many<{ line: string }>(sql`select line from note_reminders where ${ofDay}`)).map(
      ({ line }) => line,
    ),
  );
  for (const { line, text, day, time } of wanted.filter((each) => !known.has(each.line))) {
    await db.run(sql`
      insert into note_reminders (workspace_id, date, user_id, line, text, rings_at)
      select ${workspaceId}, ${date}, ${userId}, ${line}, ${text}, rings_at
      from (select (${day}::date + ${time}::time) at time zone coalesce(
        (select timezone from profiles where user_id = ${userId}), 'UTC') as rings_at) moment
      where rings_at > now()
      on conflict do nothing`);
  }
}
