import { z } from 'zod';
import type { Report } from '../../src/records/report';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { flag, inWorkspace, itemId, upTo } from '../input';
import { refuse } from '../refusal';
import { can, canWith } from '../rights';

/** One digest where an id is given, else the last ones; `fields` "list" leaves out their content. */
export const getLastReport = serverFunction({
  name: 'get-last-report',
  method: 'GET',
  input: inWorkspace.extend({
    report_id: itemId.optional(),
    limit: upTo(1000).default(1),
    fields: z.string().optional(),
    graficos: flag.optional(),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, workspaceId, input: { report_id: id, limit, fields, graficos } }) {
    const isList = !id && fields === 'list';
    const reports = await db.many<Report>(sql`
      select id as report_id, report_type, report_date, generated_at, word_count
        ${isList ? sql`` : sql`, content`} ${graficos ? sql`, graficos` : sql``}
      from reports
      where workspace_id = ${workspaceId} ${id ? sql`and id = ${id}` : sql``}
      order by report_date desc, id desc limit ${limit}`);
    if (!id) return { reports };
    return reports[0] ?? refuse(404, 'Ese digest ya no está.');
  },
});

export const deleteReport = serverFunction({
  name: 'delete-report',
  input: z.object({ report_id: itemId }),
  right: ({ report_id }) => canWith('write', 'reports', report_id),
  async run({ db, input: { report_id: id } }) {
    await db.run(sql`delete from reports where id = ${id}`);
  },
});
