import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { dragLine, lines, openText, text, writeBehind } from './openText';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();

let workspace: string;
let ana: Profile;
let beto: Profile;
/** She only reads. */
let vera: Profile;
let anaAtHome: Page;

beforeAll(async () => {
  for (const name of ['ana', 'beto', 'vera']) {
    await confirmedAccount(theStage, `${name}@example.com`, { terms: true });
  }
  workspace = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  await theStage.server.services.db.run(sql`
    insert into workspace_members (workspace_id, user_id, role)
    select ${workspace}, id, case email when 'vera@example.com' then 'viewer' else 'editor' end
    from users where email <> 'ana@example.com'`);
  [ana, beto, vera] = [
    await theStage.profile(),
    await theStage.profile(),
    await theStage.profile(),
  ];
  anaAtHome = await signIn(ana, 'ana@example.com');
  await signIn(beto, 'beto@example.com');
  await signIn(vera, 'vera@example.com');
});

async function makeDocument(content = ''): Promise<number> {
  const fields = { workspace_id: workspace, name: 'Acta', content };
  return (await call(anaAtHome, 'create-document', fields)).id;
}

const openDocument = (person: Profile, id: number) => openText(person, workspace, id);

const storedText = (id: number) =>
  theStage.server.services.db.one<{ content: string }>(
    sql`select content from documents where id = ${id}`,
  );

it('two people who begin an empty document at once keep what each wrote', async () => {
  const id = await makeDocument();
  const [one, two] = await Promise.all([openDocument(ana, id), openDocument(beto, id)]);
  for (const page of [one, two]) await text(page).click();
  await Promise.all([
    one.keyboard.type('hola de Ana', { delay: 40 }),
    two.keyboard.type('chau de Beto', { delay: 45 }),
  ]);
  const both = /^(hola de Anachau de Beto|chau de Betohola de Ana)$/;
  await expect.poll(async () => (await lines(one)).join()).toMatch(both);
  await expect.poll(() => lines(two)).toEqual(await lines(one));
  await Promise.all([one.close(), two.close()]);
});

it('who comes, writes and goes while another one types leaves the text whole, also for later', async () => {
  const id = await makeDocument('<h2>Acta</h2><p>Primero</p><p>Segundo</p>');
  const one = await openDocument(ana, id);
  await expect.poll(() => lines(one)).toEqual(['Acta', 'Primero', 'Segundo']);
  const long = ' una palabra tras otra'.repeat(15);
  const typing = writeBehind(one, 'Segundo', long);
  let first = 'Primero';
  for (const word of [' uno', ' dos', ' tres']) {
    const two = await openDocument(beto, id);
    await writeBehind(two, first, word);
    first += word;
    await expect.poll(() => two.locator('.bn-collaboration-cursor__caret').count()).toBe(1);
    await expect.poll(async () => (await lines(one))[1]).toBe(first);
    await two.close();
  }
  await typing;
  const whole = ['Acta', first, `Segundo${long}`];
  expect(await lines(one)).toEqual(whole);
  await one.close();
  await theStage.restart();
  const later = await openDocument(beto, id);
  expect(await lines(later)).toEqual(whole);
  await later.close();
});

it('a text isn’t written over while the service of shared texts is down', async () => {
  const id = await makeDocument('<p>Lo de siempre</p>');
  const page = await ana.newPage();
  let isDown = true;
  await page.route('**/functions/v1/document-yjs', (route) =>
    isDown ? route.fulfill({ status: 500, json: { error: 'no' } }) : route.fallback(),
  );
  await page.goto(`${theStage.url}/workspace?tab=documents&ws=${workspace}&doc=${id}`);
  await page.getByText('Lo de siempre').click();
  await page.keyboard.type('x');
  await page.getByText('por ahora sólo se puede leer').waitFor();
  expect(await storedText(id)).toEqual({ content: '<p>Lo de siempre</p>' });
  isDown = false;
  await writeBehind(page, 'Lo de siempre', '.');
  await expect.poll(() => lines(page)).toEqual(['Lo de siempre.']);
  await page.close();
});

it('what was written without a connection is there again after the tab was closed', async () => {
  const id = await makeDocument('<p>Plan</p><p>Notas</p>');
  // Another page of hers is open all the while, and has long looked for what others left.
  const home = await ana.open(`/workspace?tab=dailynotes&ws=${workspace}`);
  const one = await openDocument(ana, id);
  const two = await openDocument(beto, id);
  await expect.poll(() => lines(one)).toEqual(['Plan', 'Notas']);
  await theStage.stop();
  await writeBehind(one, 'Plan', ' de mayo');
  for (const word of ['uno', 'dos', 'tres']) {
    await one.keyboard.press('Enter');
    await one.keyboard.type(word);
  }
  await one.getByText('todavía no se guardó').waitFor();
  let asked = false;
  one.on('dialog', (dialog) => {
    asked = dialog.type() === 'beforeunload';
    void dialog.accept();
  });
  await one.close({ runBeforeUnload: true });
  await expect.poll(() => one.isClosed()).toBe(true);
  expect(asked).toBe(true);

  await theStage.restart();
  // He makes a heading of the line that she went on with.
  await text(two).getByText('Plan').click();
  await two.keyboard.press('Control+Alt+1');
  await writeBehind(two, 'Notas', ' de Beto');
  const all = ['Plan de mayo', 'uno', 'dos', 'tres', 'Notas de Beto'];
  // What can't be handed over at once is tried again a quarter of a minute later.
  await expect.poll(() => lines(two), { timeout: 40_000 }).toEqual(all);
  await home.close();
  const again = await openDocument(ana, id);
  await expect.poll(() => lines(again)).toEqual(all);
  await expect.poll(() => lines(two)).toEqual(await lines(again));
  await Promise.all([again.close(), two.close()]);
});

const RESHAPED: Record<string, (page: Page) => Promise<void>> = {
  título: (page) => page.keyboard.press('Control+Alt+1'),
  sangría: (page) => page.keyboard.press('Tab'),
  subida: (page) => page.keyboard.press('Control+Shift+ArrowUp'),
  async pegada(page) {
    await page.keyboard.press('Home');
    await page.keyboard.press('Backspace');
  },
};

it.each(['stays', 'closes the page'])(
  'who writes without a connection and then %s loses no word of a line that a colleague reshapes',
  async (then) => {
    const kinds = Object.keys(RESHAPED);
    const id = await makeDocument(kinds.map((kind) => `<p>Una</p><p>${kind}</p>`).join(''));
    const [one, two] = await Promise.all([openDocument(ana, id), openDocument(beto, id)]);
    await expect.poll(() => lines(one)).toHaveLength(8);
    await ana.setOffline(true);
    for (const kind of kinds) await writeBehind(one, kind, ' de Ana');
    await writeBehind(one, 'título', '!');
    await one.getByText('todavía no se guardó').waitFor();
    if (then !== 'stays') await one.close();
    for (const [kind, reshape] of Object.entries(RESHAPED)) {
      await text(two).getByText(kind).click();
      await reshape(two);
    }
    await ana.setOffline(false);
    const home = await ana.open(`/workspace?tab=dailynotes&ws=${workspace}`);
    const whole = ['título de Ana!', 'sangría de Ana', 'subida de Ana', 'Unapegada de Ana'];
    await expect
      .poll(async () => (await lines(two)).filter((line) => line !== 'Una'), { timeout: 40_000 })
      .toEqual(whole);
    if (then === 'stays') await expect.poll(() => lines(one)).toEqual(await lines(two));
    for (const page of [one, two, home]) if (!page.isClosed()) await page.close();
  },
);

it.each([
  { where: 'below another one', to: {} },
  { where: 'beside another one', to: { right: 28, rests: true } },
])('who writes in a line goes on there while a colleague drags it $where', async ({ to }) => {
  const id = await makeDocument('<p>Uno</p><p>Dos</p><p>Tres</p>');
  const [one, two] = await Promise.all([openDocument(ana, id), openDocument(beto, id)]);
  const words = ' de Ana, que sigue y sigue con su frase';
  const typing = writeBehind(one, 'Uno', words);
  await expect.poll(async () => (await lines(two))[0]).toContain('Uno de Ana');
  await dragLine(text(two).getByText('Uno'), text(two).getByText('Tres'), to);
  await typing;
  for (const page of [one, two]) {
    await expect.poll(() => lines(page)).toEqual(['Dos', `Uno${words}`, 'Tres']);
  }
  await Promise.all([one.close(), two.close()]);
});

it('whoever moves the cursor writes there, however much a colleague writes elsewhere', async () => {
  const id = await makeDocument('<p>Una línea para apretar en el medio</p><p>Dos</p>');
  const [one, two] = await Promise.all([openDocument(ana, id), openDocument(beto, id)]);
  let isOver = false;
  await text(two).getByText('Dos').click();
  const busy = (async () => {
    while (!isOver) await two.keyboard.type('hola ', { delay: 4 });
  })();
  const presses = 12;
  for (let press = 0; press < presses; press++) {
    await text(one).locator('.bn-inline-content').first().click();
    await one.keyboard.press('End');
    await one.keyboard.type('x');
  }
  isOver = true;
  await busy;
  expect((await lines(one))[0]).toBe(`Una línea para apretar en el medio${'x'.repeat(presses)}`);
  await Promise.all([one.close(), two.close()]);
});

it('undoing takes back the own last change alone', async () => {
  const id = await makeDocument('<p>Uno</p><p>Dos</p>');
  const [one, two] = await Promise.all([openDocument(ana, id), openDocument(beto, id)]);
  await text(one).getByText('Uno').dblclick();
  await one.locator('.bn-formatting-toolbar').waitFor();
  await writeBehind(one, 'Uno', ' de Ana');
  await one.keyboard.type(' /');
  await one.getByText('Encabezado 1').waitFor();
  await one.keyboard.press('Escape');
  await one.keyboard.press('Backspace');
  await one.waitForTimeout(600);
  await one.keyboard.type('!!');
  await writeBehind(two, 'Dos', ' de Beto');
  await expect.poll(() => lines(one)).toEqual(['Uno de Ana !!', 'Dos de Beto']);
  await one.keyboard.press('Control+z');
  await expect.poll(() => lines(two)).toEqual(['Uno de Ana ', 'Dos de Beto']);
  await text(one).getByText('Dos').click();
  await one.keyboard.press('Control+Alt+1');
  await text(two).locator('h1').waitFor();
  await two.keyboard.type(' y más');
  await expect.poll(() => lines(one)).toEqual(['Uno de Ana ', 'Dos de Beto y más']);
  await one.keyboard.press('Control+z');
  await text(two).locator('h1').waitFor({ state: 'hidden' });
  await two.keyboard.type('!');
  await expect.poll(() => lines(one)).toEqual(['Uno de Ana ', 'Dos de Beto y más!']);
  await Promise.all([one.close(), two.close()]);
});

it('a text written elsewhere reaches who is writing, and who may only read sees it all', async () => {
  const id = await makeDocument('<p>Uno</p><p>Dos</p>');
  const reader = await vera.open(`/workspace?tab=documents&ws=${workspace}&doc=${id}`);
  await reader.getByText('Dos').waitFor();
  const page = await openDocument(ana, id);
  await writeBehind(page, 'Dos', ' de Ana');
  const content = '<p>Uno</p><p>Dos</p><p>De un programa</p>';
  await call(anaAtHome, 'update-document', { id, content }, 'PUT');
  const whole = ['Uno', 'Dos de Ana', 'De un programa'];
  await expect.poll(() => lines(page)).toEqual(whole);
  await reader.getByText('De un programa').waitFor();
  await reader.getByText('Dos de Ana').click();
  await reader.keyboard.type('x');
  await writeBehind(page, 'Uno', '.');
  await expect.poll(async () => (await storedText(id)).content).toContain('"Uno."');
  expect(await lines(page)).toEqual(['Uno.', 'Dos de Ana', 'De un programa']);
  await Promise.all([page.close(), reader.close()]);
});

it('what somebody was writing in a document that is taken away stays theirs', async () => {
  const id = await makeDocument('<p>Uno</p>');
  const page = await openDocument(beto, id);
  const own = await makeWorkspace(theStage, 'ana@example.com', 'Mía');
  await writeBehind(page, 'Uno', ' y lo de Beto');
  await call(anaAtHome, 'move-to-workspace', { tipo: 'document', id, workspace_id: own });
  await page.getByText('No pudimos abrir este documento').waitFor();
  await page.getByText('Uno y lo de Beto').waitFor();
  await page.close();
});

it('whoever writes saves, and who stays does so for one who is gone', async () => {
  const id = await makeDocument('<p>Uno</p>');
  const [one, two] = await Promise.all([openDocument(ana, id), openDocument(beto, id)]);
  const saves: Page[] = [];
  for (const page of [one, two]) {
    await page.route('**/update-document', (route) => {
      saves.push(page);
      return page === one && saves.length > 1 ? route.abort() : route.fallback();
    });
  }
  await writeBehind(one, 'Uno', ' de Ana');
  await expect.poll(() => lines(two)).toEqual(['Uno de Ana']);
  await expect.poll(async () => (await storedText(id)).content).toContain('Uno de Ana');
  await one.keyboard.type('!');
  await expect.poll(() => lines(two)).toEqual(['Uno de Ana!']);
  await expect.poll(() => saves.length).toBeGreaterThan(1);
  expect(new Set(saves)).toEqual(new Set([one]));
  await one.close();
  // Of a page that could say nothing any more the others know after half a minute.
  await expect
    .poll(async () => (await storedText(id)).content, { timeout: 45_000 })
    .toContain('Uno de Ana!');
  expect(saves).toContain(two);
  await two.close();
});

it('whoever only reads is told of nothing that they can’t do', async () => {
  const south = await makeWorkspace(theStage, 'ana@example.com', 'Sur');
  await theStage.server.services.db.run(sql`
    insert into workspace_members (workspace_id, user_id, role)
    select ${south}, id, 'viewer' from users where email = 'vera@example.com'`);
  const page = await vera.newPage();
  for (const [tab, shown] of [
    ['dailynotes', 'En este día no hay nada para analizar'],
    ['docs', 'Lo que otros escriban o suban va a estar acá.'],
    ['canvas', 'Sin canvas todavía'],
    ['clips', 'Sin clips'],
  ]) {
    await page.goto(`${theStage.url}/workspace?tab=${tab}&ws=${south}`);
    await page.getByText(shown ?? '').waitFor();
    const told = await page.locator('body').innerText();
    expect(told).not.toMatch(/escribí|creá|editar|instalá|buscar o crear/i);
  }
  await page.close();
});
