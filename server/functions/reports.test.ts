/*
 * Tests the listing, reading and deletion of stored reports, and who may do each. The rows are
 * inserted directly, so no digest has to be written first.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam } from '../testing/team';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());

test('digests are listed without their content, read one by one, and deleted by who may write', async () => {
  const { workspaceId: workspace_id, bruno, vera, zoe } = await makeTeam(server);
  // The older report goes in first, so the expected order of the list, newest first, can't come
  // from the order of insertion.
  await server.services.db.run(sql`
    insert into reports (workspace_id, report_type, report_date, content, graficos, word_count)
    values (${workspace_id}, 'weekly', '2026-12-27', '# Vieja', '[{"tipo":"kpis"}]', 1),
      (${workspace_id}, 'daily', '2026-12-30', '# Nueva', '[]', 1)`);
  // Reads as vera unless another person is given; she may read but not delete.
  const read = (fields: object, person = vera) =>
    person.call('get-last-report', { workspace_id, ...fields }, 'GET');

  const { reports } = (await read({ limit: 100, fields: 'list', graficos: 1 })).body.data;
  expect(reports).toMatchObject([
    { report_type: 'daily', report_date: '2026-12-30' },
    { report_type: 'weekly', graficos: [{ tipo: 'kpis' }] },
  ]);
  expect(reports[0]).not.toHaveProperty('content');
  const { report_id } = reports[1];
  expect((await read({ report_id, graficos: 1 })).body.data).toMatchObject({
    report_id,
    content: '# Vieja',
    graficos: [{ tipo: 'kpis' }],
  });

  const remove = (person: typeof vera) => person.call('delete-report', { report_id });
  // Awaited one after the other, and all before bruno's turn, so each refusal is about a report
  // that still exists. Zoe may not even read.
  const refused = [await read({}, zoe), await remove(zoe), await remove(vera)];
  expect(refused.map(({ status }) => status)).toEqual([403, 403, 403]);
  expect((await remove(bruno)).status).toBe(200);
  // Gone for vera as well, who could read it before: 404 now, not 403.
  expect((await read({ report_id })).status).toBe(404);
});
