import { addDays } from '../../src/records/days';
import { digestDueAt } from '../../src/records/digestSchedule';
import type { WorkspaceSettings } from '../../src/records/workspace';
import { hasModel } from '../ai/model';
import { sql } from '../database/sql';
import type { Job } from '../jobRunner';
import { clocksAhead, localTime } from '../localTime';
import { mailLanguage } from '../mail/letters';
import { keepLetters, sendWaiting } from '../mail/waiting';
import { reach } from '../reaching/reach';
import { digestLetter, digestTitle } from '../reports/letter';
import { ask, wantsDigests, waysOut } from '../reports/secondReader';
import { rangeOf, writeDigest } from '../reports/write';
import type { Services } from '../services';

interface Subscribed {
  id: string;
  name: string;
  settings: WorkspaceSettings;
  user_id: string;
  email: string;
  language: string | null;
  timezone: string | null;
  /** For which half hour the last one was sent. */
  sent_for: string | null;
}

const HALF_HOUR = 30 * 60_000;
/** A model that fails until then writes none: plain rules do. */
const PATIENCE = 2 * HALF_HOUR;
/** After a longer stop of the server it would be old news. */
const LATEST = 12 * 60 * 60_000;

/** Writes the digests that workspaces get by mail, and sends them. */
export const digests: Job = {
  name: 'digests',
  minutes: 30,
  async run(services, round, stopping) {
    // They go to whoever switched them on, as long as they belong to the workspace, else to its owner.
    const subscribed = await services.db.many<Subscribed>(sql`
      select distinct on (workspaces.id) workspaces.id, name, settings, users.id as user_id, email, language_of(users.id) as language,
        timezone,
        due_at as sent_for
      from workspaces
      join workspace_members member on workspace_id = workspaces.id
      join users on users.id = member.user_id
      left join profiles on profiles.user_id = users.id
      left join digest_mails on digest_mails.workspace_id = workspaces.id
      where settings @> '{"momentum_email_enabled": true}'
        and (role = 'owner' or users.id::text = settings ->> 'momentum_user_id')
      order by workspaces.id, users.id::text = settings ->> 'momentum_user_id' desc nulls last, joined_at`);
    for (const workspace of subscribed) {
      if (stopping.aborted) return;
      await send(services, workspace, round, stopping).catch((error) =>
        console.error('[digests]', workspace.id, error),
      );
    }
  },
};

async function send(
  services: Services,
  workspace: Subscribed,
  round: Date,
  signal: AbortSignal,
): Promise<void> {
  const due = lastDue(workspace, round);
  if (!due) return;
  const { type, at } = due;
  const { id: workspaceId, name, settings, user_id: userId, email, ...reader } = workspace;
  // Where a round takes long, the next one overtakes it.
  const sent = await services.db.maybe(sql`
    select from digest_mails where workspace_id = ${workspaceId} and due_at >= ${at.toISOString()}`);
  if (sent) return;
  const local = localTime(at, reader.timezone);
  const language = mailLanguage(reader.language);
  // In the morning there is nothing to tell of the day yet.
  const range = rangeOf(type, local.hour < 12 ? addDays(local.day, -1) : local.day);
  const where = { today: local.day, timezone: reader.timezone ?? 'UTC' };
  const asked = { ...where, workspaceId, type, range, language, signal };
  const digest = await writeDigest(services, asked).catch((error) => {
    const isLate = round.getTime() - at.getTime() >= PATIENCE;
    if (!isLate || signal.aborted || !hasModel(services.settings)) throw error;
    console.error('[digests]', workspaceId, error);
    return writeDigest(services, { ...asked, isByRules: true });
  });
  const query = `digest=${digest.report_id}&ws=${workspaceId}`;
  const link = `${services.settings.publicUrl}/workspace?${query}`;
  const letter = { language, workspace: name, content: digest.content, link };
  const extra = settings.momentum_extra_email;
  const second = extra && extra !== email ? { workspaceId, email: extra } : null;
  const isWanted = second !== null && (await wantsDigests(services.db, second));
  const letters = await services.db.transaction(async (db) => {
    const isFirst = await db.run(sql`
      insert into digest_mails (workspace_id, due_at) values (${workspaceId}, ${at.toISOString()})
      on conflict (workspace_id) do update set due_at = excluded.due_at
        where digest_mails.due_at < excluded.due_at`);
    if (!isFirst) return null;
    return keepLetters(db, [
      digestLetter(email, letter),
      ...(isWanted
        ? [digestLetter(second.email, { ...letter, out: waysOut(services, second) })]
        : []),
    ]);
  });
  if (!letters) return;
  await sendWaiting(services, letters);
  if (second && !isWanted) await ask(services, second, userId);
  const say = () => ({ title: digestTitle(digest.content), body: name });
  await reach(services, userId, { kind: 'digest', say, query, withoutMail: true });
}

/** The digest of this half hour, or one that a server that was away then, or was stopped, still owes. */
function lastDue({ settings, timezone, sent_for }: Subscribed, round: Date) {
  const known = [sent_for, settings.momentum_chosen_at].flatMap((at) => (at ? Date.parse(at) : []));
  const since = known.length > 0 ? Math.max(...known) : round.getTime();
  const first = Math.max(since + 1, round.getTime() - LATEST);
  for (let time = round.getTime(); ; time -= HALF_HOUR) {
    const at = new Date(time);
    const weekday = new Date(`${localTime(at, timezone).day}T00:00:00Z`).getUTCDay();
    const type = digestDueAt(settings, asChosen(at, settings, timezone), weekday);
    if (type) return { type, at };
    if (time - HALF_HOUR < first) return null;
  }
}

/** The time is stored in UTC, as it was on the day of the choice: since then clocks may have changed to summer. */
function asChosen(
  round: Date,
  { momentum_chosen_at: chosenAt }: WorkspaceSettings,
  timezone: string | null,
): Date {
  if (!chosenAt) return round;
  const changed = clocksAhead(round, timezone) - clocksAhead(new Date(chosenAt), timezone);
  return new Date(round.getTime() + changed);
}
