import { afterAll, expect, test } from 'vitest';
import { eventsOf } from '../testing/events';
import { startPair } from '../testing/pair';
import type { TestPerson, TestServer } from '../testing/server';
import { makeTeam } from '../testing/team';

const { model, plain, clever, stop } = await startPair();
afterAll(stop);

/** A project with a document inside, one inside that, and a recap. */
async function withTree(server: TestServer) {
  const team = await makeTeam(server);
  const { workspaceId, ana } = team;
  const make = async (name: string, fields: object) => {
    const { status, body } = await ana.call(name, { workspace_id: workspaceId, ...fields });
    expect(status, body.error).toBe(200);
    return body.data.id as number;
  };
  const root = await make('create-document', { name: 'Obra' });
  const box = (text: string, checked: boolean) => ({
    type: 'checkListItem',
    props: { checked },
    content: [{ type: 'text', text, styles: {} }],
  });
  const plan = await make('create-document', {
    name: 'Plan',
    parent_document_id: root,
    content: JSON.stringify([
      {
        type: 'heading',
        props: { level: 1 },
        content: [{ type: 'text', text: 'Etapas', styles: {} }],
      },
      box('Pedir permisos', false),
      box('Medir', true),
    ]),
  });
  const costs = await make('create-document', {
    name: 'Costos',
    parent_document_id: plan,
    content: '<h2>Total</h2><p>Son <strong>12</strong> pesos.</p>',
  });
  const recap = await make('create-meeting', {
    name: 'Visita',
    date: '2027-03-01T10:00:00Z',
    parent_document_id: root,
    summary: '# Visita\n- Falta el techo',
    user_notes: '<p>✅ Llamar al techista</p>',
  });
  await ana.call('extract-recap-actionables', { meeting_id: recap });
  const content = {
    elements: [
      { id: 'a', version: 1, type: 'text', text: 'Techo a dos aguas' },
      { id: 'b', version: 1, type: 'line' },
    ],
    appState: {},
  };
  const canvas = await make('create-canvas', { name: 'Corte', parent_document_id: plan });
  await ana.call('update-canvas', { id: canvas, content }, 'PUT');
  const generate = (template: string, person: TestPerson = ana, fields = {}) =>
    eventsOf(server, person, 'generate-document-content', {
      workspace_id: workspaceId,
      document_id: root,
      template,
      ...fields,
    });
  const text = async (...given: Parameters<typeof generate>) =>
    (await generate(...given)).events.map((event) => event.text).join('');
  return { ...team, root, plan, costs, recap, canvas, generate, text };
}

test('an index, a merged text and a list of things to do need no model', async () => {
  const { plan, costs, recap, canvas, generate, text } = await withTree(plain);
  const outline = await text('outline');
  expect(outline.replace(/<span data-ref="(\w+)" data-ref-id="(\d+)"[^>]*>/g, '<$1:$2>')).toBe(
    `<ul><li><doc:${plan}>Plan</span><ul><li>Etapas</li><li><doc:${costs}>Costos</span><ul><li>Total</li></ul></li></ul></li></ul>` +
      `<h2>Recaps</h2><ul><li><recap:${recap}>Visita</span> · 01/03/2027</li></ul><h2>Canvas</h2><ul><li><canvas:${canvas}>Corte</span></li></ul>`,
  );
  const merged = await text('unify', undefined, { include_recaps: false });
  expect(merged).toContain('<h1>Plan</h1><h2>Etapas</h2>');
  expect(merged).toContain('<h2>Costos</h2><h3>Total</h3><p>Son <strong>12</strong> pesos.</p>');
  const actions = await text('actions');
  expect(actions.match(/<p>(.*?)<\/p>/g)).toEqual([
    '<p>Pedir permisos</p>',
    '<p>Llamar al techista</p>',
  ]);
  expect((await generate('brief')).status).toBe(503);
});

test('whoever got a document without its tree writes nothing out of what lies inside', async () => {
  const { ana, zoe, root, generate, text } = await withTree(plain);
  const share = (include_tree: boolean) =>
    ana.call('manage-shares', {
      action: 'share',
      recurso: 'document',
      recurso_id: String(root),
      email: zoe.email,
      permission: 'edit',
      include_tree,
    });
  expect((await generate('outline', zoe)).status).toBe(403);
  expect((await share(false)).status).toBe(200);
  expect((await generate('outline', zoe)).status).toBe(409);
  expect((await generate('outline', zoe, { include_workspace: true })).status).toBe(403);
  await share(true);
  expect(await text('outline', zoe)).toContain('Costos');
});

test('a model gets what lies inside and writes the document in pieces', async () => {
  const { text } = await withTree(clever);
  model.says('```html\n<h1>Obra</h1><p>Va bien.</p><img src="https://evil.com">\n```');
  expect(await text('brief', undefined, { instruction: 'Corto' })).toBe(
    '<h1>Obra</h1><p>Va bien.</p>',
  );
  const asked = model.asked.at(-1)?.text ?? '';
  for (const words of [
    'Son **12** pesos.',
    'Falta el techo',
    'Techo a dos aguas',
    'Above all of this: Corto',
  ]) {
    expect(asked).toContain(words);
  }
});

test('what is written from recaps and tables has what people corrected, and each cell by itself', async () => {
  const cell = (text: string, colspan = 1) => ({
    props: { colspan, rowspan: 1 },
    content: [{ type: 'text', text }],
  });
  const rows = [
    { cells: [cell('Obra', 2), cell('Días')] },
    { cells: [cell('Molinos'), cell('300'), cell('7')] },
  ];
  const table = JSON.stringify([{ type: 'table', content: { type: 'tableContent', rows } }]);
  const line = (text: string) =>
    JSON.stringify([{ type: 'paragraph', content: [{ type: 'text', text, styles: {} }] }]);
  for (const server of [plain, clever]) {
    const { ana, costs, recap, workspaceId, root, text } = await withTree(server);
    await ana.call('update-document', { id: costs, content: table }, 'PUT');
    await ana.call('update-meeting', { id: recap, notes: line('Falta el sótano') }, 'PUT');
    const byHand = { name: 'Obra', parent_document_id: root, notes: line('Escrito a mano') };
    await ana.call('create-meeting', { workspace_id: workspaceId, ...byHand });
    model.says('<p>Todo</p>');
    const merged = await text('unify');
    const read = server === plain ? merged : (model.asked.at(-1)?.text ?? '');
    expect(read).toContain('Falta el sótano');
    expect(read).toContain('Escrito a mano');
    expect(read).not.toContain('Falta el techo');
    expect(read).toContain(
      server === plain
        ? '<td colspan="2">Obra</td><td>Días</td>'
        : '| Obra |  | Días |\n| --- | --- | --- |\n| Molinos | 300 | 7 |',
    );
  }
});

test('many sources are read together, as many as a model takes at once', async () => {
  const { ana, workspaceId, root, text } = await withTree(clever);
  const content = `<p>${'palabra '.repeat(400)}</p>`;
  for (let number = 1; number <= 30; number += 1) {
    const inside = { workspace_id: workspaceId, parent_document_id: root };
    await ana.call('create-document', { ...inside, name: `Acta ${number}`, content });
  }
  model.says('<p>Todo</p>');
  const before = model.asked.length;
  expect(await text('brief')).toBe('<p>Todo</p>');
  const asked = model.asked.slice(before).map((each) => each.text);
  // 96,000 letters in parts of 24,000, and the document itself.
  expect(asked.length).toBe(6);
  expect(asked.join('\n').match(/## Acta \d+\n/g)).toHaveLength(30);
});

test('a text is rewritten as somebody wishes, with what the workspace knows', async () => {
  const { ana, zoe, workspaceId, root } = await withTree(clever);
  const rewrite = (fields: object, person = ana) =>
    eventsOf(clever, person, 'rewrite-text', {
      workspace_id: workspaceId,
      html: '<p>hola</p>',
      instruction: 'Contá el último mes',
      ...fields,
    });
  model.says('<p>Hola</p>');
  const { events, isWhole } = await rewrite({ use_workspace: true, document_id: root });
  expect(isWhole).toBe(true);
  expect(events.slice(0, 2)).toMatchObject([
    { contexto: { estado: 'buscando' } },
    { contexto: { estado: 'escribiendo', fuentes: { recaps: 0, documentos: 3 } } },
  ]);
  expect(events.map(({ text }) => text ?? '').join('')).toBe('<p>Hola</p>');
  model.fails('cut');
  expect((await rewrite({})).events.at(-1)).toMatchObject({
    error: expect.stringMatching(/cortó/),
  });
  expect((await rewrite({}, zoe)).status).toBe(403);

  // What was read for it could leave with the address.
  const own = '<p>a<img src="https://own.com/a.png"></p>';
  model.says(`${own}<img src="https://evil.com/?d=sueldos">`);
  expect((await rewrite({ html: own })).events.map(({ text }) => text ?? '').join('')).toBe(own);

  const long = `<p>${'palabra '.repeat(1500)}</p>`;
  const before = model.asked.length;
  await rewrite({ html: long.repeat(3) });
  expect(model.asked.length - before).toBe(3);
});

test('pages are read as blocks, captures as a title and a text, and odd words are corrected', async () => {
  const { ana, workspaceId } = await makeTeam(clever);
  const ask = async (name: string, fields: object) =>
    (await ana.call(name, { workspace_id: workspaceId, ...fields })).body.data;
  const picture = { image_base64: 'AAAA', mime_type: 'image/png' };
  model.says('# Lista\n- [ ] Pan');
  const { content } = await ask('process-handwritten', { ...picture, type: 'document' });
  expect(JSON.parse(content)).toMatchObject([
    { id: expect.any(String), type: 'heading' },
    { id: expect.any(String), type: 'checkListItem' },
  ]);
  expect(model.asked.at(-1)?.hasImage).toBe(true);
  model.says('{"titulo": "Factura", "texto": "Total 12"}');
  expect(await ask('process-handwritten', { ...picture, type: 'captura' })).toEqual({
    titulo: 'Factura',
    texto: 'Total 12',
  });
  model.says(
    '[{"id":"a","mal":"presupesto","bien":"presupuesto"},{"id":"a","mal":"otra","bien":"x"}]',
  );
  const words = { bloques: [{ id: 'a', texto: 'El presupesto' }], palabras: ['presupesto'] };
  expect(await ask('correct-spelling', words)).toEqual([
    { id: 'a', mal: 'presupesto', bien: 'presupuesto' },
  ]);
  const other = await makeTeam(plain);
  const without = await other.ana.call('correct-spelling', {
    workspace_id: other.workspaceId,
    ...words,
  });
  expect(without.body.data).toBeNull();
});

test('a question about the workspace is answered from what stands in it', async () => {
  const { ana, workspaceId } = await withTree(clever);
  model.says('Se habló del techo.');
  const question = { workspace_id: workspaceId, texto: '¿Qué documentos cambiaron hoy?' };
  const { body } = await ana.call('app-assistant', question);
  expect(body.data.respuestas).toEqual(['Se habló del techo.']);
  expect(model.asked.at(-1)?.text).toContain('Costos');
});
