/*
 * Turns a request for a digest into a range of days, a language and a time zone, and has
 * writeDigest make the report from them. The caller gets only the report's id and reads the text
 * with another call.
 */
import { z } from 'zod';
import { isoDay } from '../../src/records/days';
import { DIAS_DE_DIGEST, type TipoDeDigest } from '../../src/records/digest';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace } from '../input';
import { mailLanguage } from '../mail/letters';
import { refuse } from '../refusal';
import { rangeOf, writeDigest } from '../reports/write';
import { can } from '../rights';

/**
 * z.enum wants a list known not to be empty, which Object.keys can't promise, hence the cast. A
 * type added to DIAS_DE_DIGEST is accepted here without further change.
 */
const types = Object.keys(DIAS_DE_DIGEST) as [TipoDeDigest, ...TipoDeDigest[]];

/** Writes a digest of chosen days, or of the last ones. */
export const generateReport = serverFunction({
  name: 'generate-report',
  costly: 'model',
  input: inWorkspace.extend({
    report_type: z.enum(types).default('daily'),
    date_from: z.iso.date().optional(),
    date_to: z.iso.date().optional(),
    /** The day that it is where the page is. */
    local_date: z.iso.date().default(() => isoDay()),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  async run({ db, services, user, workspaceId, request, input }) {
    const { report_type: type, local_date: today, date_from: from, date_to = today } = input;
    // With date_from the given days win over the type. Without it, the type decides how far back
    // from date_to the range begins.
    const range = from ? { from, to: date_to } : rangeOf(type, date_to);
    // ISO days sort as text just as they do by date, so '2026-03-12' to '2026-03-01' is refused,
    // while a single day passes.
    if (range.from > range.to) refuse(400, 'El digest termina antes de empezar.');
    const profile = await db.maybe<{ language: string | null; timezone: string | null }>(
      sql`select language, timezone from profiles where user_id = ${user.id}`,
    );
    // The language kept in the profile goes before the one the browser asks for.
    const language = mailLanguage(profile?.language ?? request.headers.get('accept-language'));
    const where = { today, timezone: profile?.timezone ?? 'UTC' };
    const { signal } = request;
    const asked = { ...where, workspaceId, type, range, language, signal };
    return { report_id: (await writeDigest(services, asked)).report_id };
  },
});
