import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { createBackground } from '../../background';
import { sql } from '../../database/sql';
import { contentAsMarkdown } from '../../documents/asMarkdown';
import { storableText } from '../../documents/withLines';
import { hiddenSummaries } from '../../jobs/hidden-summaries';
import { recapWork } from '../../jobs/recap-work';
import { entity } from '../../testing/atlas';
import { eventsOf } from '../../testing/events';
import { type FakeModel, HABITS, startFakeModel, type Trouble } from '../../testing/fakeModel';
import { lettersTo } from '../../testing/outbox';
import { startTestServer, type TestServer } from '../../testing/server';
import { makeTeam, type Team } from '../../testing/team';

const transcription = `Hoy vemos el contrato con Acme y el presupuesto de redes.
Ana: Decidimos bajar la pauta de redes a la mitad hasta junio. ¿Quién le avisa a la agencia?
Yo: Yo me encargo, les escribo mañana a la agencia. El contrato con Acme vence el 15/3.
Ana: Bruno Sosa va a mandar la propuesta nueva a Acme el viernes. Hablamos con Carla Ruiz ayer.`;

async function recap(team: Team, fields: object = {}): Promise<number> {
  const { body } = await team.ana.call('create-meeting', {
    workspace_id: team.workspaceId,
    date: '2026-03-11T15:00:00Z',
    duration_minutes: 20,
    transcription,
    ...fields,
  });
  return body.data.id;
}
const read = async ({ ana }: Team, id: number) =>
  (await ana.call('get-meeting', { id }, 'GET')).body.data;

describe('without a model', () => {
  let server: TestServer;
  let team: Team;

  beforeAll(async () => {
    server = await startTestServer();
    team = await makeTeam(server);
    await entity(server, team.workspaceId, 'Acme', 'organization');
    await entity(server, team.workspaceId, 'Bruno Sosa');
  });
  afterAll(() => server.stop());

  test('a recap is the meeting’s own sentences, grouped, and says so first', async () => {
    const id = await recap(team);
    const { events, isWhole } = await eventsOf(server, team.ana, 'summarize-meeting', {
      meeting_id: id,
    });
    expect(isWhole).toBe(true);
    const summary = String(events.at(-1)?.final_summary);
    expect(summary).toMatch(/^Armado sin modelo de lenguaje/);
    expect(summary).toContain('## Decisiones\n- Decidimos bajar la pauta de redes');
    expect(summary).toContain('- [ ] Bruno Sosa va a mandar la propuesta nueva a Acme el viernes.');
    expect(summary).toContain('## Personas nombradas');
    expect((await read(team, id)).summary).toBe(summary);
  });

  test('what was said again is told once, and a goodbye not at all', async () => {
    const again = 'Decidimos bajar la pauta de redes a la mitad.\n'.repeat(2);
    const id = await recap(team, { transcription: `${again}Bueno, gracias, nos vemos.` });
    await eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id });
    const { summary } = await read(team, id);
    expect(summary.match(/Decidimos bajar la pauta/g)).toHaveLength(1);
    expect(summary).not.toContain('nos vemos');
  });

  test('it is tagged with whom it names, and new names are offered once they come back', async () => {
    const { ana, workspaceId } = team;
    const ids = [await recap(team), await recap(team)];
    for (const id of ids) await ana.call('extract-recap-actionables', { meeting_id: id });
    const ask = async (name: string) =>
      (await ana.call(name, { workspace_id: workspaceId })).body.data.items;
    const tagged = (await ask('get-meeting-entities')).filter(
      (link: { meeting_id: number }) => link.meeting_id === ids[0],
    );
    expect(tagged.map(({ name }: { name: string }) => name)).toEqual(['Acme', 'Bruno Sosa']);
    const offered = { type: 'person', name: 'Carla Ruiz' };
    expect(await ask('get-entity-suggestions')).toContainEqual({ ...offered, count: 3 });

    const [{ id: acme }] = tagged;
    await ana.call('untag-recap-entity', { workspace_id: workspaceId, entity_id: acme });
    const input = { workspace_id: workspaceId, ...offered, action: 'dismiss' };
    await ana.call('apply-entity-suggestion', input);
    await ana.call('extract-recap-actionables', { meeting_id: ids[0] });
    // Whoever speaks is a name, too.
    expect(await ask('get-entity-suggestions')).toMatchObject([{ name: 'Ana' }]);
    const names = (await ask('get-meeting-entities')).map(({ name }: { name: string }) => name);
    expect(names).not.toContain('Acme');
  });

  test('its own name and its event say whom it is about, too', async () => {
    const { ana, workspaceId: workspace_id } = team;
    const clinic = await entity(server, workspace_id, 'Clínica Aráoz', 'organization');
    const project = await entity(server, workspace_id, 'Turnos', 'project');
    const taggedWith = async (fields: object) => {
      const id = await recap(team, { transcription: 'Hoy vemos los plazos.', ...fields });
      await eventsOf(server, ana, 'summarize-meeting', { meeting_id: id });
      const { items } = (
        await ana.call('get-meeting-entities', { workspace_id, meeting_ids: [id] })
      ).body.data;
      return items.map((link: { id: number }) => link.id);
    };
    expect(await taggedWith({ name: 'Reunión clínica araoz' })).toEqual([clinic]);
    const event = await ana.call('create-event', {
      workspace_id,
      title: 'Clínica Aráoz',
      start_date: '2026-03-11',
      time_zone: 'UTC',
      related_entities: { projects: [{ id: project }] },
    });
    const { id: event_id } = event.body.data;
    expect(await taggedWith({ event_id })).toEqual([clinic, project]);
    const elsewhere = await makeTeam(server);
    const foreign = await elsewhere.ana.call('create-meeting', {
      workspace_id: elsewhere.workspaceId,
      transcription,
      event_id,
    });
    const meeting_id = foreign.body.data.id;
    await eventsOf(server, elsewhere.ana, 'summarize-meeting', { meeting_id });
    const { items } = (
      await elsewhere.ana.call('get-meeting-entities', { workspace_id: elsewhere.workspaceId })
    ).body.data;
    expect(items).toEqual([]);
  });

  test('what was written elsewhere meanwhile belongs to it, where it is about the same', async () => {
    const { ana, workspaceId: workspace_id } = team;
    const date = new Date().toISOString();
    let base_hash: string | undefined;
    const write = async (content: string) => {
      const note = { workspace_id, date: date.slice(0, 10), content, base_hash };
      base_hash = (await ana.call('write-daily-note', note)).body.data.content_hash;
    };
    await write('<p>Desayuno con Acme</p>');
    const id = await recap(team, { transcription: '', date, duration_minutes: null });
    await write('<p>Desayuno con Acme</p><p>Acme quiere otro plazo</p><p>Comprar pan</p>');
    for (const [name, content] of [
      ['Plazos', '<p>Los de Acme</p>'],
      ['Recetas', '<p>Pan</p>'],
    ]) {
      await ana.call('create-document', { workspace_id, name, content });
    }
    await ana.call('update-meeting', { id, transcription, duration_minutes: 1 }, 'PUT');
    const list = async () => {
      await eventsOf(server, ana, 'summarize-meeting', { meeting_id: id });
      const asked = { workspace_id, accion: 'listar', meeting_id: id };
      return (await ana.call('recap-documentos', asked)).body.data;
    };
    const found = await list();
    expect(found).toMatchObject({
      documentos: [{ name: 'Plazos' }],
      fragmentos: [{ texto: 'Acme quiere otro plazo' }],
    });
    const fragmento_id = found.fragmentos[0].id;
    const taken = { workspace_id, accion: 'quitar_fragmento', meeting_id: id, fragmento_id };
    await ana.call('recap-documentos', taken);
    await write('<p>Acme quiere otro plazo</p><p>Acme paga en marzo</p>');
    expect(await list()).toMatchObject({
      documentos: [{ name: 'Plazos' }],
      fragmentos: [{ texto: 'Acme paga en marzo' }],
    });
  });

  test('a summary that is written anew opens nothing that is done', async () => {
    const id = await recap(team);
    const summarise = async () => {
      await eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id });
      return (await read(team, id)).summary as string;
    };
    const save = (notes: string) => team.ana.call('update-meeting', { id, notes }, 'PUT');
    const tasks = async () => {
      const { body } = await team.ana.call('get-recap-leftovers', { meeting_id: id }, 'GET');
      return body.data.rows.map((row: { task_status: string }) => row.task_status);
    };
    const boxes = (summary: string) =>
      JSON.stringify(
        [...summary.matchAll(/- \[(.)\] (.*)/g)].map(([, mark, text]) => ({
          type: 'checkListItem',
          props: { checked: mark === 'x' },
          content: [{ type: 'text', text }],
        })),
      );
    const first = await summarise();
    await save(boxes(first));
    await save(boxes(first.replace('[ ] Bruno', '[x] Bruno')));
    const done = await tasks();
    expect(done.filter((status: string) => status === 'completed')).toHaveLength(1);
    await save(boxes(await summarise()));
    expect(await tasks()).toEqual(done);
  });

  test('a summary isn’t hidden by what stood there before, where whoever asked for it left', async () => {
    const { services } = server;
    const notes = storableText('Falta la pintura');
    const summarised = async (given = notes) => {
      const id = await recap(team, { notes: given });
      await eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id });
      return id;
    };
    const [left, shown] = [await summarised(), await summarised()];
    const blank = await summarised(JSON.stringify([{ type: 'paragraph', content: [] }]));
    const later = async () => {
      await services.db.run(sql`
        update meetings set summary_hidden_since = summary_hidden_since - interval '2 minutes'`);
      await hiddenSummaries.run(services, new Date(), AbortSignal.timeout(5000));
    };
    const textOf = async (id: number) => contentAsMarkdown((await read(team, id)).notes);
    await hiddenSummaries.run(services, new Date(), AbortSignal.timeout(5000));
    expect(await textOf(left)).toBe('Falta la pintura');
    // The page that asked puts it into the text, where people may write or undo it.
    await team.ana.call('update-meeting', { id: shown, notes }, 'PUT');
    await later();
    expect(await textOf(left)).toMatch(/^Armado sin modelo.*- \[ \] Bruno.*\n\nFalta la pintura$/s);
    expect(await textOf(shown)).toBe('Falta la pintura');
    expect(await textOf(blank)).toMatch(/^Armado sin modelo/);
    await later();
    expect((await textOf(left)).match(/Armado sin modelo/g)).toHaveLength(1);
  });

  test('whoever asked and left hears that it is there', async () => {
    const id = await recap(team, { name: 'Contrato' });
    await eventsOf(server, team.bruno, 'summarize-meeting', { meeting_id: id });
    await vi.waitFor(
      async () => {
        const link = `?recap=${id}&ws=${team.workspaceId}`;
        expect(await lettersTo(server, team.bruno.email)).toEqual([expect.stringContaining(link)]);
      },
      { timeout: 5000 },
    );
  });

  test('an empty recap is refused, and so is somebody who may only read', async () => {
    const empty = await recap(team, { transcription: ' ' });
    const ask = (id: number, person = team.ana) =>
      person.call('summarize-meeting', { meeting_id: id });
    expect(await ask(empty)).toMatchObject({ status: 400 });
    expect((await ask(await recap(team), team.vera)).status).toBe(403);
  });

  test('a recap that only has its date is named after its summary', async () => {
    await server.services.db.run(sql`
      update profiles set timezone = 'America/Montevideo' where user_id = ${team.ana.id}`);
    const names = ['11/3/2026 12:00', 'Pauta de redes'].map(async (name) => {
      const id = await recap(team, { name });
      await server.services.db.run(sql`
        update meetings set created_at = date where id = ${id}`);
      await eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id });
      return (await read(team, id)).name;
    });
    expect(await Promise.all(names)).toEqual([
      expect.stringMatching(/^Acme @ 11\/03\/2026,? 12:00$/),
      'Pauta de redes',
    ]);
  });
});

describe('with a model', () => {
  let model: FakeModel;
  let server: TestServer;
  let team: Team;

  beforeAll(async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    model = await startFakeModel();
    server = await startTestServer({ aiUrl: model.url, aiPatienceSeconds: 1 });
    team = await makeTeam(server);
  });
  beforeEach(() =>
    model.says(({ text }) =>
      text.includes('{"tasks"')
        ? '{"tasks": [{"title": "Mandar la propuesta a Acme", "who": ["Julia"], "due": "2026-03-13", "clear": true, "main": true}]}'
        : '# Contrato con Acme\n- Ana manda la propuesta — sin definir',
    ),
  );
  afterAll(async () => {
    await server?.stop();
    await model.stop();
  });

  test('the summary streams, is cleaned and stored, and its action items follow', async () => {
    await entity(server, team.workspaceId, 'Julia Sosa');
    const id = await recap(team);
    const wishes = { meeting_id: id, custom_instructions: 'Sólo precios' };
    const { events, isWhole } = await eventsOf(server, team.ana, 'summarize-meeting', wishes);
    expect(isWhole).toBe(true);
    expect(events.length).toBeGreaterThan(5);
    const summary = '# Contrato con Acme\n- Ana manda la propuesta';
    expect(events.at(-1)).toMatchObject({
      final_summary: summary,
      name: expect.stringContaining('Contrato con Acme'),
    });
    expect((await read(team, id)).summary).toBe(summary);
    expect(model.asked[0]?.text).toContain('Above all of this: Sólo precios');
    await vi.waitFor(async () => {
      const { body } = await team.ana.call('get-recap-leftovers', { meeting_id: id }, 'GET');
      expect(body.data.rows).toMatchObject([
        {
          title: 'Mandar la propuesta a Acme',
          relevance: 'key',
          due_date: '2026-03-13',
          acc: 2,
          person: { canonical_name: 'Julia Sosa' },
        },
      ]);
    });
  });

  test('action items that the model answered with rubbish are looked for again', async () => {
    const { db } = server.services;
    const id = await recap(team);
    const itemsOf = async () =>
      (await team.ana.call('get-recap-leftovers', { meeting_id: id }, 'GET')).body.data.rows;
    const sense = '{"tasks": [{"title": "Mandar la propuesta", "clear": true}]}';
    const answers = ['No sé.', sense];
    model.says(({ text }) =>
      text.includes('{"tasks"') ? (answers.shift() ?? sense) : '# Contrato con Acme',
    );
    await eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id });
    await vi.waitFor(() => expect(answers).toHaveLength(1));
    await vi.waitFor(async () => {
      await db.run(
        sql`update recap_work set alive_at = now() - interval '1 minute', not_before = now()`,
      );
      await recapWork.run(server.services, new Date(), new AbortController().signal);
      expect(await itemsOf()).toHaveLength(1);
    });
  });

  test('a box of the summary is a task in its very words, and finishes it also where it is ticked too early', async () => {
    const { db } = server.services;
    const bank = await entity(server, team.workspaceId, 'Banco Litoral', 'organization');
    const summary = `# Feria
- [ ] Mandar las fotos al inspector (Lupita, 20/03)
- [ ] Llevar el contrato firmado al banco: Raúl
- [ ] Armar el afiche (Julio)
- [ ] Pedir las sillas (Paola y Diego)`;
    const found = {
      tasks: [
        { title: 'Enviar fotos al inspector', who: ['Lupita'], due: '2026-03-20', clear: true },
        { title: 'Llevar al banco el contrato firmado', about: ['Banco Litoral'], clear: true },
      ],
    };
    let answer = 'No sé.';
    model.says(({ text }) => (text.includes('{"tasks"') ? answer : summary));
    const id = await recap(team, { transcription: `Julio: Buen día.\n${transcription}` });
    await eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id });
    const save = (done: string) => {
      const boxes = [...summary.matchAll(/- \[ \] (.*)/g)].map(([, text = '']) => ({
        type: 'checkListItem',
        props: { checked: text.includes(done) },
        content: [{ type: 'text', text }],
      }));
      return team.ana.call('update-meeting', { id, notes: JSON.stringify(boxes) }, 'PUT');
    };
    await save('banco');

    answer = JSON.stringify(found);
    const left = async () => {
      await db.run(
        sql`update recap_work set alive_at = now() - interval '1 minute', not_before = now()`,
      );
      await recapWork.run(server.services, new Date(), new AbortController().signal);
      const { body } = await team.ana.call('get-recap-leftovers', { meeting_id: id }, 'GET');
      return body.data.rows.map((row: { title: string; task_status: string | null }) => [
        row.title,
        row.task_status,
      ]);
    };
    await vi.waitFor(async () =>
      expect(await left()).toEqual([
        ['Lupita: Mandar las fotos al inspector', null],
        ['Raúl: Llevar el contrato firmado al banco', 'completed'],
        ['Julio: Armar el afiche', null],
        ['Paola: Pedir las sillas', null],
      ]),
    );
    await save('sillas');
    expect((await left()).at(-1)).toEqual(['Paola: Pedir las sillas', 'completed']);
    const asked = model.asked.findLast(({ text }) => text.includes('{"tasks"'))?.text;
    expect(asked).toContain('\nBanco Litoral (organization)');
    const filed = await db.ids(
      sql`select entity_id as id from meeting_entities where meeting_id = ${id}`,
    );
    expect(filed).toContain(bank);

    // A summary that is written anew may keep their words.
    await eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id });
    expect(model.asked.at(-1)?.text).toMatch(/Tasks that it has already:\n<\w+>\nMandar las fotos/);
  });

  test('a long meeting is read in parts, and says how far it is', async () => {
    const id = await recap(team, { transcription: `${transcription}\n`.repeat(80) });
    const { events } = await eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id });
    expect(events.slice(0, 2)).toEqual([
      { pipeline: { hechos: 0, total: 2 } },
      { pipeline: { hechos: 1, total: 2 } },
    ]);
    // The model is still asked for its action items, and the next test has the model fail.
    await vi.waitFor(async () => {
      const { body } = await team.ana.call('get-recap-leftovers', { meeting_id: id }, 'GET');
      expect(body.data.rows).not.toEqual([]);
    });
  });

  test.each<Trouble>(['cut', 'stall', 'content_filter', { status: 429, after: '3600' }])(
    'nothing half-made is stored: %j',
    async (trouble) => {
      const id = await recap(team, { summary: 'El de antes' });
      model.fails(trouble);
      const { events, isWhole } = await eventsOf(server, team.ana, 'summarize-meeting', {
        meeting_id: id,
      });
      expect(isWhole).toBe(false);
      expect(events.at(-1)?.error).toContain('Probá de nuevo');
      expect((await read(team, id)).summary).toBe('El de antes');
    },
  );

  test('a refusal is no summary, unless somebody asked for a sentence', async () => {
    const id = await recap(team, { summary: 'El de antes' });
    const words = HABITS.refuses();
    model.says(({ text }) => (text.includes('{"tasks"') ? '{}' : words));
    const ask = (wishes: object) =>
      eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id, ...wishes });
    expect((await ask({})).events.at(-1)?.error).toContain('Quedó el texto');
    expect((await read(team, id)).summary).toBe('El de antes');
    await ask({ custom_instructions: 'En una frase' });
    expect((await read(team, id)).summary).toBe(words);
  });

  test('one odd field loses nothing else, and the same words are looked through once', async () => {
    const id = await recap(team);
    const answer = {
      tasks: [
        { title: 'Mandar el contrato', who: 'Marta', due: 'el viernes', clear: 'sí' },
        null,
        { title: ' ' },
        'Pedir guantes',
        { title: 'Llamar a Sur', due: '2027-03-01', hour: '16:00' },
      ],
      decisions: { title: 'Nada' },
    };
    model.says(({ text }) =>
      text.includes('{"tasks"') ? JSON.stringify(answer) : '# Contrato con Acme',
    );
    const searches = () => model.asked.filter(({ text }) => text.includes('{"tasks"')).length;
    const before = searches();
    const left = async () =>
      (await team.ana.call('get-recap-leftovers', { meeting_id: id }, 'GET')).body.data.rows;
    await eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id });
    await vi.waitFor(async () =>
      expect(await left()).toMatchObject([
        { title: 'Marta: Mandar el contrato', due_date: null },
        { title: 'Pedir guantes' },
        { title: 'Llamar a Sur', due_date: '2027-03-01', remind_time: '16:00' },
      ]),
    );
    await eventsOf(server, team.ana, 'summarize-meeting', { meeting_id: id });
    await vi.waitFor(async () => {
      expect(
        await server.services.db.ids(sql`select id from recap_work where meeting_id = ${id}`),
      ).toEqual([]);
    });
    expect(searches()).toBe(before + 1);
    // Who asks for it has it searched all the same, and the model knows what is there.
    await team.ana.call('extract-recap-actionables', { meeting_id: id });
    expect(model.asked.at(-1)?.text).toMatch(
      /Found already:\n<\w+>\nLlamar a Sur\nMandar el contrato\nPedir guantes/,
    );
  });

  test('the summary is written to its end when the page has left', async () => {
    const id = await recap(team);
    const leave = new AbortController();
    const { body } = await fetch(`${server.url}/functions/v1/summarize-meeting`, {
      method: 'POST',
      headers: {
        authorization: `Bearer ${team.ana.token}`,
        'content-type': 'application/json',
      },
      body: JSON.stringify({ meeting_id: id }),
      signal: leave.signal,
    });
    await body?.getReader().read();
    leave.abort();
    await vi.waitFor(async () =>
      expect((await read(team, id)).summary).toContain('# Contrato con Acme'),
    );
  });

  test('a summary that the server was writing when it stopped is written by the next one', async () => {
    const stopping = await startTestServer({ aiUrl: model.url });
    const { ana, workspaceId } = await makeTeam(stopping);
    const { body } = await ana.call('create-meeting', { workspace_id: workspaceId, transcription });
    const { id } = body.data;
    const now = async () => (await ana.call('get-meeting', { id }, 'GET')).body.data;
    model.fails('stall');
    const cut = eventsOf(stopping, ana, 'summarize-meeting', { meeting_id: id });
    await vi.waitFor(async () => expect(await now()).toMatchObject({ summary_underway: true }));
    expect(await ana.call('summarize-meeting', { meeting_id: id })).toMatchObject({ status: 409 });
    await stopping.services.background.stop();
    expect(await cut).toMatchObject({ isWhole: false });
    expect(await now()).toMatchObject({ summary: '', summary_underway: true });

    const background = createBackground();
    const next = { ...stopping.services, background };
    await recapWork.run(next, new Date(), new AbortController().signal);
    const summary = expect.stringContaining('# Contrato con Acme');
    expect(await now()).toMatchObject({ summary, summary_underway: false });
    await vi.waitFor(async () => {
      const found = await ana.call('get-recap-leftovers', { meeting_id: id }, 'GET');
      expect(found.body.data.rows).toHaveLength(1);
    });
    await background.stop();
    await stopping.stop();
  });

  test('a summary ends with the recap that it is for', { timeout: 30_000 }, async () => {
    const patient = await startTestServer({ aiUrl: model.url });
    const people = await makeTeam(patient);
    const id = await recap(people);
    model.fails('stall');
    const ended = eventsOf(patient, people.ana, 'summarize-meeting', { meeting_id: id });
    await vi.waitFor(async () => expect((await read(people, id)).summary_underway).toBe(true));
    await people.ana.call('delete-meeting', { id }, 'DELETE');
    expect((await ended).events.at(-1)?.error).toBe('No existe o ya no está.');
    await patient.stop();
  });

  test('what two people have to do each is there for each, and once for both searches', async () => {
    const id = await recap(team);
    const task = (who: string) => ({ title: 'Completar la encuesta', who: [who], clear: true });
    const tasks = ['Marta', 'Javier', 'Marta'].map(task);
    model.says(({ text }) =>
      text.includes('{"tasks"') ? JSON.stringify({ tasks }) : '# Encuesta',
    );
    for (const _ of ['first', 'second']) {
      await team.ana.call('extract-recap-actionables', { meeting_id: id });
      const { body } = await team.ana.call('get-recap-leftovers', { meeting_id: id }, 'GET');
      expect(body.data.rows.map(({ title }: { title: string }) => title)).toEqual([
        'Marta: Completar la encuesta',
        'Javier: Completar la encuesta',
      ]);
    }
  });

  test('a model reads who recorded the meeting, and so whose that is', async () => {
    await team.ana.call('get-knowledge', { workspace_id: team.workspaceId }, 'GET');
    const id = await recap(team);
    model.says(() => '{"tasks": [{"title": "Escribir a la agencia", "who": ["ana"]}]}');
    await team.bruno.call('extract-recap-actionables', { meeting_id: id });
    expect(model.asked.at(-1)?.text).toContain('\nana: Yo me encargo');
    const { body } = await team.ana.call('get-recap-leftovers', { meeting_id: id }, 'GET');
    expect(body.data.rows).toMatchObject([{ person: { canonical_name: 'ana' } }]);
  });

  test('what was discarded doesn’t come back in other words', async () => {
    const id = await recap(team);
    const search = async (...titles: string[]) => {
      const tasks = titles.map((title) => ({ title, clear: true }));
      model.says(() => JSON.stringify({ tasks }));
      await team.ana.call('extract-recap-actionables', { meeting_id: id });
      const { body } = await team.ana.call('get-recap-leftovers', { meeting_id: id }, 'GET');
      return body.data.rows as { title: string; actionable_id: number }[];
    };
    const rest = ['Revisar el contrato', 'Mandar el contrato'];
    const [first] = await search('Mandar la lista de campañas', ...rest);
    await team.ana.call('discard-action-item', { actionable_id: first?.actionable_id });
    const found = await search('Enviar la lista de campañas a Pablo', ...rest, 'Pedir guantes');
    expect(found.map(({ title }) => title)).toEqual([...rest, 'Pedir guantes']);
  });
});
