/*
 * Stores what a user reports, with its diagnostics and attachments, as one JSON value. Before that
 * it holds the report's size against an allowance per user and day.
 */
import { z } from 'zod';
import { json, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { REPORTS_OF_A_DAY } from '../limits';
import { refuse } from '../refusal';
import { can } from '../rights';

const text = z.string().max(200_000).default('');

export const reportBug = serverFunction({
  name: 'report-bug',
  input: z.object({
    kind: z.enum(['bug', 'idea', 'consulta']),
    title: z.string().trim().min(1).max(200),
    severity: z.enum(['bloqueante', 'alta', 'media', 'baja']),
    area: z.string().max(100).nullish(),
    description: text,
    steps: text,
    expected: text,
    actual: text,
    workspace_id: z.string().nullish(),
    diagnostics: z.record(z.string(), z.unknown()).nullish(),
    attachments: z
      .array(z.object({ name: z.string().max(300), dataUrl: z.string().startsWith('data:') }))
      .max(4)
      .default([]),
  }),
  async run({ db, user, input: { workspace_id, ...report } }) {
    // What the right answers, not the text that was sent, is stored as the workspace. A report
    // without one is stored with null.
    const workspaceId = workspace_id && (await can('read', workspace_id)({ db, userId: user.id }));
    const { length } = JSON.stringify(report);
    // A report over the allowance by itself would not fit tomorrow either, hence a refusal of its
    // own ahead of the sum.
    if (length > REPORTS_OF_A_DAY) refuse(413, 'El envío es demasiado grande.');
    // The day is the last 24 hours, not the calendar day. Without earlier reports the sum is null,
    // which coalesce turns into 0.
    const { sent } = await db.one<{ sent: number }>(sql`
      select coalesce(sum(pg_column_size(report)), 0) as sent from bug_reports
      where user_id = ${user.id} and created_at > now() - interval '1 day'`);
    if (sent + length > REPORTS_OF_A_DAY) {
      refuse(429, 'Hoy ya mandaste muchos reportes. Probá de nuevo mañana.');
    }
    const { id } = await db.one<{ id: number }>(sql`
      insert into bug_reports (user_id, workspace_id, report)
      values (${user.id}, ${workspaceId || null}, ${json(report)})
      returning id`);
    // Nobody waits for a ticket: reports are read in the administrators' console.
    return { id, jira: null };
  },
});
