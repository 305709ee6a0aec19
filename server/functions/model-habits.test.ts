import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { eventsOf } from '../testing/events';
import { type FakeModel, HABITS, startFakeModel, type Trouble } from '../testing/fakeModel';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let model: FakeModel;
let server: TestServer;
let team: Team;
let ids: { recap: number; acme: number; clip: number; document: number };

beforeAll(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  model = await startFakeModel();
  server = await startTestServer({ aiUrl: model.url });
  team = await makeTeam(server);
  const make = async (name: string, fields: object): Promise<number> =>
    (await ask(name, fields)).data.id;
  const acme = await entity(server, team.workspaceId, 'Acme', 'organization');
  const transcription = 'Speaker A: Acme firmó el contrato.\nSpeaker B: Gracias, Ana.';
  const recap = await make('create-meeting', { transcription });
  const document = await make('create-document', { name: 'Obra' });
  const inside = { name: 'Costos', parent_document_id: document, content: '<p>Son 12</p>' };
  await make('create-document', inside);
  const { id: clip } = await server.services.db.one<{ id: number }>(sql`
    insert into web_clips (workspace_id, title, content_md, classified_at)
    values (${team.workspaceId}, 'Nota', 'El techo está listo', now()) returning id`);
  model.says('{}');
  await ask('extract-recap-actionables', { meeting_id: recap });
  ids = { recap, acme, clip, document };
});
afterAll(async () => {
  await server?.stop();
  await model.stop();
});

const ask = async (name: string, fields: object, method = 'POST') =>
  (await team.ana.call(name, { workspace_id: team.workspaceId, ...fields }, method)).body;
/** What a function that tells its answer piece by piece has told; nothing where that failed. */
const told = async (name: string, fields: object) => {
  const input = { workspace_id: team.workspaceId, ...fields };
  const { events, isWhole } = await eventsOf(server, team.ana, name, input);
  return isWhole && events.map(({ text }) => text ?? '').join('');
};

interface Place {
  /** A good answer. */
  good: string;
  /** Asks, and answers what there is afterwards. */
  ask(): Promise<unknown>;
  /** Nothing of it is stored. */
  isTold?: boolean;
  /** A sentence is an answer like any other: somebody looks at it first. */
  takesWords?: boolean;
}

const PLACES: Record<string, Place> = {
  summary: {
    good: '# Contrato\n\n- Acme firmó',
    async ask() {
      await told('summarize-meeting', { meeting_id: ids.recap });
      return (await ask('get-meeting', { id: ids.recap }, 'GET')).data.summary;
    },
  },
  'what a recap leaves behind': {
    good: '{"tasks": [{"title": "Mandar el contrato"}]}',
    async ask() {
      await ask('extract-recap-actionables', { meeting_id: ids.recap });
      const { data } = await ask('get-recap-leftovers', { meeting_id: ids.recap }, 'GET');
      return data.rows.map(({ title }: { title: string }) => title);
    },
  },
  'names of speakers': {
    good: '{"B": "Ana"}',
    ask: async () =>
      (await ask('infer-speaker-names', { transcript: 'Speaker A: Hola, Ana.\nSpeaker B: Hola.' }))
        .speakers,
    isTold: true,
  },
  'order of a day': {
    good: '## Acme\n\n- Firmó el contrato\n- Llovió',
    ask: async () =>
      (
        await ask('refactor-daily-note', {
          content: '- Acme firmó el contrato\n- Llovió',
          date: '2027-01-02',
        })
      ).data?.markdown,
    isTold: true,
  },
  article: {
    good: 'Acme es cliente.\n---\n## Estado\n- Firmó [1]',
    async ask() {
      await ask('generate-entity-wiki', { entity_id: ids.acme });
      return (await ask('get-atlas-page', { entity_id: ids.acme }, 'GET')).data.page?.body_md;
    },
  },
  digest: {
    good: '# La semana\n\n- Acme firmó',
    async ask() {
      const week = { report_type: 'weekly', local_date: '2027-01-02' };
      await ask('generate-report', week);
      const { db } = server.services;
      return (
        await db.one<{ content: string }>(sql`
        select content from reports order by id desc limit 1`)
      ).content;
    },
  },
  'rewritten text': {
    good: '<p>Hola</p>',
    ask: () => told('rewrite-text', { html: '<p>hola</p>', instruction: 'Mejor' }),
    isTold: true,
    takesWords: true,
  },
  'document out of others': {
    good: '<h1>Obra</h1>',
    ask: () => told('generate-document-content', { document_id: ids.document }),
    isTold: true,
    takesWords: true,
  },
  clip: {
    good: '{"preview": "Un techo.", "summary": "Está listo."}',
    async ask() {
      await ask('reanalyze-web-clip', { clip_id: ids.clip });
      return (await ask('get-web-clip', { clip_id: ids.clip })).data.summary;
    },
  },
  'answer to a question': {
    good: 'Acme firmó.',
    ask: async () => (await ask('app-assistant', { texto: '¿Qué pasó?' })).data?.respuestas,
    isTold: true,
    takesWords: true,
  },
};

test('a line that the model leaves out of a day stands at its end', async () => {
  model.says('## Acme\n- Firmó el contrato\n- ✅ Mandar el plano');
  const content = '- Acme firmó el contrato\n- ✅ Mandar el plano\n- Llovió';
  const { data } = await ask('refactor-daily-note', {
    content,
    protegidas: ['✅ Mandar el plano'],
    date: '2027-01-02',
  });
  expect(data.markdown).toBe(
    '## Acme\n- Firmó el contrato\n- ✅ Mandar el plano\n\n## Lo demás\n- Llovió',
  );
});

const FAILURES: (Trouble | keyof typeof HABITS)[] = ['length', 'content_filter', 'says_nothing'];

describe.each(Object.entries(PLACES))('%s', (_name, { good, ask: answer, isTold, takesWords }) => {
  test('what a model says around it changes nothing', async () => {
    model.says(good);
    const expected = await answer();
    expect(expected).toBeTruthy();
    for (const habit of ['thinks', 'wraps'] as const) {
      model.says(HABITS[habit](good));
      expect(await answer(), habit).toEqual(expected);
    }
  });

  test('a refusal, or half of an answer, takes the place of nothing', async () => {
    model.says(good);
    const before = await answer();
    for (const failure of takesWords ? FAILURES : [...FAILURES, 'refuses' as const]) {
      const isHabit = typeof failure === 'string' && failure in HABITS;
      model.says(isHabit ? HABITS[failure as keyof typeof HABITS](good) : `${good} y algo más`);
      if (!isHabit) model.fails(failure as Trouble);
      const after = await answer();
      // What is told and not stored has nothing before it.
      expect(isTold && !after ? before : after, String(failure)).toEqual(before);
    }
  });
});
