/*
 * Tests how the article of an entity gets written: as dated facts without a model, from a model's
 * reply, by the nightly job, and not at all while no source names the entity. startPair starts two
 * servers for the whole file, plain without a model and clever with one whose replies the tests
 * set through model. aboutAcme fills a new workspace through the server's own functions and gives
 * back helpers bound to it, so tests share servers but not workspaces.
 */
import { afterAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { writeNews } from '../jobs/articles';
import { entity } from '../testing/atlas';
import { startPair } from '../testing/pair';
import type { TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

const { model, plain, clever, stop } = await startPair();
afterAll(stop);

/** A workspace in which two recaps, a document and a note tell of Acme. */
async function aboutAcme(server: TestServer) {
  const team: Team = await makeTeam(server);
  const { workspaceId, ana } = team;
  // Gives back the body without the status; where a test needs the status, it calls the person
  // directly.
  const ask = async (name: string, fields = {}, method = 'POST') =>
    (await ana.call(name, { workspace_id: workspaceId, ...fields }, method)).body;
  const acme = await entity(server, workspaceId, 'Acme', 'organization');
  const eva = await entity(server, workspaceId, 'Eva Sosa');
  // The meeting has to exist first, because the extraction is asked for by its id.
  const recap = async (transcription: string, date: string) => {
    const { data } = await ask('create-meeting', { transcription, date, duration_minutes: 5 });
    await ask('extract-recap-actionables', { meeting_id: data.id });
    return data.id as number;
  };
  // The [1] in this talk looks like a citation. The article must show it as a bare 1, as in "por
  // el 1 pedido. [3]", or it would seem to point to the first source.
  const first = await recap(
    'Ana: Eva Sosa llamó a Acme por el [1] pedido.',
    '2027-03-01T10:00:00Z',
  );
  const second = await recap('Ana: Acme firmó y Eva Sosa está contenta.', '2027-03-02T10:00:00Z');
  await ask('write-daily-note', { date: '2027-03-03', content: '<p>Acme pagó la factura</p>' });
  const read = () => ask('get-atlas-page', { entity_id: acme }, 'GET');
  const write = () => ask('generate-entity-wiki', { entity_id: acme });
  const history = async () =>
    (await ask('atlas-historial', { entity_id: acme })).data.items.filter(
      ({ accion }: { accion: string }) => accion === 'wiki',
    );
  return { server, workspaceId, ask, acme, eva, first, second, read, write, history, recap };
}

test('without a model an article is dated facts, each with its source', async () => {
  const { eva, first, second, read, write, history, ask, recap } = await aboutAcme(plain);
  const { data } = await write();
  // Sources are numbered from the newest to the oldest: the note of 3 March is 1, the recap of 2
  // March is 2 and that of 1 March is 3. The citations below follow the same count.
  expect(data.page.body_md).toContain('- 03/03/2027: Acme pagó la factura [1]');
  expect(data.page.body_md).toContain(
    '- 02/03/2027: Ana: Acme firmó y [[Eva Sosa]] está contenta. [2]',
  );
  expect(data.page.body_md).toContain(
    '- 01/03/2027: Ana: [[Eva Sosa]] llamó a Acme por el 1 pedido. [3]',
  );
  expect(data.page).toMatchObject({
    summary: '',
    is_stale: false,
    citations: [
      { n: 1, source_type: 'daily_note', source_id: '2027-03-03' },
      { n: 2, source_type: 'meeting', source_id: second },
      { n: 3, source_type: 'meeting', source_id: first, date: '2027-03-01' },
    ],
  });
  expect(data.links).toEqual([{ id: eva, name: 'Eva Sosa' }]);

  // The same article isn't a new event; news is.
  await write();
  const [event, ...others] = await history();
  expect(others).toEqual([]);
  expect(event).toMatchObject({ detalle: { primera: true, con_cuerpo: true, citas: 3 } });
  // The event says through con_cuerpo that there is a body; the text itself is fetched by the
  // event's id.
  const stored = await ask('atlas-historial', { accion: 'cuerpo', id: event.id });
  expect(stored.data.cuerpo).toBe(data.page.body_md);
  await recap('Ana: Acme pidió otra reunión.', '2027-03-04T10:00:00Z');
  expect((await read()).data.page.is_stale).toBe(true);
});

test('a model writes the article, and a failure leaves the old one', async () => {
  const { write, read, history, second } = await aboutAcme(clever);
  // The client's name falls once, in a talk that is all about them.
  await clever.services.db.run(
    sql`update meetings set summary = '- Quieren pagar en cuotas' where id = ${second}`,
  );
  // What stands before the --- becomes the summary, without its [2]; what follows becomes the body
  // and keeps the mark. Of the three sources just the cited one is listed, still as number 2 and
  // not counted anew from 1.
  model.says('Acme es cliente. [2]\n---\n## Estado\n- Firmó con [[Eva Sosa]] [2]');
  const { data } = await write();
  expect(data.page).toMatchObject({
    summary: 'Acme es cliente.',
    body_md: '## Estado\n- Firmó con [[Eva Sosa]] [2]',
    citations: [{ n: 2 }],
  });
  // This summary doesn't name Acme, so it reaches the model because of its meeting and not through
  // a search for the name.
  expect(model.asked.at(-1)?.text).toContain('Quieren pagar en cuotas');
  expect(await history()).toMatchObject([{ detalle: { resumen: 'Acme es cliente.' } }]);
  model.fails('cut');
  expect((await write()).error).toMatch(/se cortó/);
  expect((await read()).data.page.summary).toBe('Acme es cliente.');
});

test('at night the server writes what is missing or out of date, and nothing else', async () => {
  const { server, workspaceId, read, history, recap } = await aboutAcme(plain);
  const night = () => writeNews(server.services, workspaceId, new AbortController().signal);
  await night();
  expect((await read()).data.page.citations).toHaveLength(3);
  await night();
  await recap('Ana: Acme pidió otra reunión.', '2027-03-04T10:00:00Z');
  await night();
  // Three nights leave two events, newest first. The second night had the same three sources and
  // added none; the third had one recap more, hence 4 citations and primera false.
  expect(await history()).toMatchObject([
    { origen: 'automatico', detalle: { primera: false, citas: 4 } },
    { detalle: { primera: true } },
  ]);
});

test.each([
  ['note', { date: '2027-03-03' }, 'write-daily-note'],
  ['document', { name: 'Acta' }, 'create-document'],
])(
  'an entity gets an article once a %s names it, and is offered none before',
  async (_kind, where, write) => {
    const { workspaceId, ana, vera } = await makeTeam(plain);
    const input = {
      workspace_id: workspaceId,
      entity_id: await entity(plain, workspaceId, 'Nadie'),
    };
    const related_entities = { people: [{ id: input.entity_id }] };
    // A task tied to the entity is no material for an article: the count stays at 0 and asking for
    // one gives 409.
    await ana.call('create-task', { ...input, title: 'Llamar', related_entities });
    const material = async () =>
      (await ana.call('get-entity-insights', input, 'GET')).body.data.centroid_chunks;
    expect(await material()).toBe(0);
    expect((await ana.call('generate-entity-wiki', input)).status).toBe(409);
    // vera gets 403 where ana got 409, so the right is judged before the material.
    expect((await vera.call('generate-entity-wiki', input)).status).toBe(403);
    const { workspace_id } = input;
    // entity_id stays out of this call, so it's the name in the content that ties the source to
    // the entity.
    await ana.call(write, { workspace_id, ...where, content: '<p>Nadie pagó la factura</p>' });
    expect(await material()).toBe(1);
    expect((await ana.call('generate-entity-wiki', input)).status).toBe(200);
  },
);
