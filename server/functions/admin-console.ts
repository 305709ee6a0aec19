/*
 * Answers the sections of the administrators' console: a page of reports, one whole report,
 * grouped page errors and usage counts. One entry point checks the caller and then picks the query
 * by section, with the input already narrowed to what that section takes. The list and the single
 * report share their column list, so a report looks the same in both.
 */
import { z } from 'zod';
import type { ErrorDePagina, ReporteBreve, ReporteEntero, Uso } from '../../src/records/console';
import { isAdministrator } from '../auth/administrators';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { itemId } from '../input';
import { refuse } from '../refusal';

const PAGE = 50;

/** Reports, failures and use, for whoever runs the server. It only reads. */
export const adminConsole = serverFunction({
  name: 'admin-console',
  transaction: false,
  input: z.discriminatedUnion('seccion', [
    z.object({ seccion: z.literal('reportes'), antes_de: itemId.optional() }),
    z.object({ seccion: z.literal('reporte'), id: itemId }),
    z.object({ seccion: z.enum(['errores', 'uso']) }),
  ]),
  run({ db, services, user, input }) {
    // Stands before every section, since none of the queries below checks who is asking.
    if (!isAdministrator(services, user)) {
      return refuse(403, 'Esta página es para quien administra el servidor.');
    }
    if (input.seccion === 'reportes') return reports(db, input.antes_de);
    if (input.seccion === 'reporte') return wholeReport(db, input.id);
    return input.seccion === 'errores' ? failures(db) : use(db);
  },
});

/**
 * The details are picked out of the stored JSON. The email comes from a left join in both queries,
 * so a report without a matching user is still listed, with null there.
 */
const fields = sql`
  bug_reports.id, report->>'title' as title, report->>'kind' as kind,
  report->>'severity' as severity, report->>'area' as area, email, bug_reports.created_at`;

/**
 * Pages by id, newest first, rather than by offset, so reports that arrive meanwhile do not shift
 * the pages. If the first page ends at id 71, asking for those before 71 continues with 70.
 */
const reports = (db: Database, before: number | undefined): Promise<ReporteBreve[]> =>
  db.many(sql`
    select ${fields} from bug_reports left join users on users.id = user_id
    where ${before ? sql`bug_reports.id < ${before}` : sql`true`}
    order by bug_reports.id desc limit ${PAGE}`);

async function wholeReport(db: Database, id: number): Promise<ReporteEntero> {
  const found = await db.maybe<ReporteBreve & { report: ReporteEntero }>(sql`
    select ${fields}, report from bug_reports left join users on users.id = user_id
    where bug_reports.id = ${id}`);
  if (!found) return refuse(404, 'Ese reporte ya no está.');
  // The columns are spread last, so they win over fields of the same name inside the stored
  // report; its contents cannot replace the real id or email.
  const { report, ...short } = found;
  return { ...report, ...short };
}

/**
 * Groups equal messages of the last 30 days and takes version and stack from the newest row of
 * each group. The same message in rows 4 and 9 gives veces 2 with the stack of row 9.
 */
const failures = (db: Database): Promise<ErrorDePagina[]> =>
  db.many(sql`
    select message, count(*) as veces, max(created_at) as ultima,
      (array_agg(app_version order by id desc))[1] as app_version,
      (array_agg(stack order by id desc))[1] as stack
    from client_errors where created_at > now() - interval '30 days'
    group by message order by ultima desc limit 200`);

async function use(db: Database): Promise<Uso> {
  // Builds one ranking for the last 30 days. Names, tables and expressions are SQL fragments
  // written in this function, not input. Null and blank names fall together under the dash, and
  // equal counts are sorted by name so the order is stable.
  const count = (name: SqlText, table: SqlText, day: SqlText, what = sql`count(*)`) =>
    db.many<Uso[keyof Uso][number]>(sql`
      select coalesce(nullif(${name}, ''), '—') as nombre, ${what} as cuantos from ${table}
      where ${day} > now() - interval '30 days'
      group by 1 order by cuantos desc, nombre limit 50`);
  // Counts people rather than rows, so somebody present on five days counts once for a given
  // platform or version.
  const people = sql`count(distinct user_id)`;
  // An origin is the utm_source, with the referrer used only where that is null. Openings count
  // distinct installations instead of people.
  return {
    plataformas: await count(sql`plataforma`, sql`platform_days`, sql`day`, people),
    versiones: await count(sql`version`, sql`platform_days`, sql`day`, people),
    origenes: await count(
      sql`coalesce(payload->>'utm_source', payload->>'referrer')`,
      ...([sql`acquisitions`, sql`created_at`] as const),
    ),
    aperturas: await count(
      ...([sql`plataforma`, sql`install_days`, sql`day`] as const),
      sql`count(distinct install_id)`,
    ),
    bajas: await count(sql`reason`, sql`departures`, sql`left_at`),
  };
}
