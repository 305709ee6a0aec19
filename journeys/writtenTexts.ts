import { sql } from '../server/database/sql';
import type { RunningServer } from '../server/start';
import { makePerson, type TestPerson } from '../server/testing/person';
import { isoDay } from '../src/records/days';
import { FIRST_CELLS, FIRST_LINES, NOTE, type WrittenText } from './writers';

export type KindOfText =
  'document' | 'day' | 'summary' | 'shared summary' | 'table in a summary' | 'note on a board';

/** Three colleagues in a workspace, and a program that works there in its own name. */
export async function makeWriters(server: RunningServer) {
  const people = await Promise.all(
    ['ana', 'beto', 'carla'].map((name) => makePerson(server, name)),
  );
  const program = await makePerson(server, 'programa');
  const fields = { name: 'Norte', workspace_type: 'team' };
  const workspace: string = (await program.call('create-workspace', fields)).body.data.id;
  const { db } = server.services;
  await db.run(sql`update workspaces set settings = '{"ws_type": "work"}' where id = ${workspace}`);
  for (const person of people) {
    await person.call('registrar-consentimiento', { documento: 'terminos', version: 'current' });
    await db.run(sql`
      insert into workspace_members (workspace_id, user_id, role)
      values (${workspace}, ${person.id}, 'editor')`);
  }
  return { people, program, workspace };
}

/** A new text in which each writer has a line, and how `program` reads and writes it. */
export async function makeText(
  server: RunningServer,
  kind: KindOfText,
  { workspace, program }: { workspace: string; program: TestPerson },
): Promise<WrittenText> {
  const isTable = kind === 'table in a summary';
  const content = isTable ? FIRST_CELLS : FIRST_LINES;
  const within = { workspace_id: workspace };
  const at = (query: string) => `/workspace?ws=${workspace}&${query}`;

  if (kind === 'document') {
    const { body } = await program.call('create-document', { ...within, name: 'Acta', content });
    const { id } = body.data;
    return {
      path: at(`tab=documents&doc=${id}`),
      area: 'body',
      read: async () => (await program.call('get-document', { id }, 'GET')).body.data,
      write: async (text) =>
        (await program.call('update-document', { id, content: text }, 'PUT')).status === 200,
    };
  }
  if (kind === 'day') {
    const day = { ...within, date: isoDay() };
    await program.call('write-daily-note', { ...day, content });
    return {
      path: at('tab=dailynotes'),
      area: `article[data-date="${day.date}"]`,
      async read() {
        const { content, content_hash } = (await program.call('get-daily-note', day, 'GET')).body
          .data;
        return { content, hash: content_hash };
      },
      async write(text, hash) {
        const fields = { ...day, content: text, base_hash: hash };
        return (await program.call('write-daily-note', fields)).status === 200;
      },
    };
  }
  if (kind === 'note on a board') {
    const { body } = await program.call('create-canvas', { ...within, name: 'Retro' });
    const { id } = body.data;
    const elements = noteWith(FIRST_LINES.replaceAll('<p>', '').replaceAll('</p>', '\n').trim());
    await program.call('update-canvas', { id, content: { elements } }, 'PUT');
    return {
      path: at(`tab=canvas&canvas=${id}`),
      area: '.qv-canvas-editor',
      isNote: true,
      // No program writes there.
      read: async () => ({ content: '' }),
      write: async () => false,
    };
  }
  const { body } = await program.call('create-meeting', {
    ...within,
    name: 'Semanal',
    notes: content,
  });
  const { id } = body.data;
  if (kind === 'shared summary') {
    const guest = await makePerson(server, 'invitada');
    await server.services.db.run(sql`
      insert into shares (meeting_id, user_id, permission, include_tree, shared_by)
      values (${id}, ${guest.id}, 'edit', false, ${program.id})`);
  }
  return {
    path: at(`tab=transcriber&recap=${id}`),
    area: 'body',
    isTable,
    async read() {
      // No program fills in tables.
      if (isTable) return { content: '' };
      const { notes, notes_hash } = (await program.call('get-meeting', { id }, 'GET')).body.data;
      return { content: notes, hash: notes_hash };
    },
    async write(text, hash) {
      if (isTable) return false;
      // Where people edit it together, a program may write without knowing of them.
      const base = kind === 'shared summary' ? {} : { base: { notes: hash } };
      return (
        (await program.call('update-meeting', { id, notes: text, ...base }, 'PUT')).status === 200
      );
    },
  };
}

function noteWith(text: string): object[] {
  const [x, y] = [NOTE.x - 250, NOTE.y - 30];
  const drawn = { version: 1, versionNonce: 1 };
  const size = { width: 500, height: 400 };
  const words = { text, originalText: text, fontSize: 12, textAlign: 'left', verticalAlign: 'top' };
  const boundElements = [{ type: 'text', id: 'words' }];
  return [
    { ...drawn, ...size, id: 'note', type: 'rectangle', index: 'a0', x, y, boundElements },
    {
      ...drawn,
      ...size,
      ...words,
      id: 'words',
      type: 'text',
      index: 'a1',
      x,
      y,
      containerId: 'note',
    },
  ];
}
