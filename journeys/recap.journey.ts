import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { lines, paste, text, writeBehind } from './openText';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, settleAna } from './workspaceScreen';

const theStage = stage();

let workspace: string;
let ana: Profile;
let home: Page;

beforeAll(async () => {
  ({ workspace, ana, home } = await settleAna(theStage));
});

const makeRecap = async (fields: object) =>
  (await call(home, 'create-meeting', { workspace_id: workspace, ...fields })).id;

async function open(recap: number): Promise<Page> {
  const page = await ana.open(`/workspace?tab=transcriber&ws=${workspace}&recap=${recap}`);
  await text(page).waitFor();
  return page;
}

const stored = (recap: number) =>
  theStage.server.services.db.one<{ name: string; notes: string }>(
    sql`select name, notes from meetings where id = ${recap}`,
  );

it('each recap keeps its own last words, however quickly one leaves it', async () => {
  const first = await makeRecap({ name: 'Primera', notes: '<p>Uno</p>' });
  const second = await makeRecap({ name: 'Segunda', notes: '<p>Dos</p>' });
  const page = await open(first);
  await page.route('**/update-meeting*', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 700));
    await route.continue().catch(() => {});
  });
  await writeBehind(page, 'Uno', ' de Ana');
  await page.getByRole('button', { name: 'Volver al listado' }).click();
  await page.getByText('Segunda').click();
  await writeBehind(page, 'Dos', ' de Eva');
  await expect.poll(async () => (await stored(first)).notes).toContain('Uno de Ana');
  await page.reload();
  await expect.poll(() => lines(page)).toEqual(['Dos de Eva']);
  await expect.poll(async () => (await stored(second)).notes).toContain('Dos de Eva');
  await page.close();
});

it('a summary becomes a text to edit, gives the recap its name, and keeps its boxes', async () => {
  const people = [{ canonical_name: 'Ramiro Olmedo', type: 'person' }];
  await call(home, 'upsert-knowledge', { workspace_id: workspace, entities: people });
  const recap = await makeRecap({
    name: '3/11/2025 10:15',
    transcription: 'Eva: Hay que revisar el contrato con Ramiro Olmedo antes del 15 de marzo.',
  });
  const page = await open(recap);
  await page.getByText('Todavía no hay resumen').click();
  await page.getByRole('button', { name: 'Generar', exact: true }).click();
  const box = text(page).getByRole('checkbox').first();
  await box.check();
  await expect.poll(async () => (await stored(recap)).notes).toContain('"checked":true');
  expect((await stored(recap)).name).toMatch(/^\D.* @ /);

  await page.getByRole('tab', { name: 'Transcripción' }).click();
  await page.keyboard.press('Control+f');
  await page.keyboard.type('ramiro');
  await page.getByText('1 / 1').waitFor();
  await page.reload();
  await expect.poll(() => box.isChecked()).toBe(true);
  await page.close();
});

it.each([
  { of: 'a recap', notes: '<h2>Antes</h2><p>Uno</p><p>Dos</p>' },
  { of: 'one that has no text yet', notes: '' },
  { of: 'one that people edit together', notes: '<p>Uno</p><p>Dos</p>', isShared: true },
])('what somebody writes while a summary of $of is made stays below it', async (given) => {
  const { notes, isShared } = given;
  const transcription = 'Eva: Hay que revisar el contrato antes del 15 de marzo.';
  const recap = await makeRecap({ name: 'Con apuro', notes, transcription });
  if (isShared) {
    await theStage.server.services.db.run(sql`
      insert into shares (meeting_id, user_id, permission, include_tree, shared_by)
      select ${recap}, id, 'edit', false, id from users limit 1`);
  }
  const [page, other] = [await open(recap), await open(recap)];
  let go = () => {};
  const hasWritten = new Promise<void>((resolve) => {
    go = resolve;
  });
  await page.route('**/summarize-meeting', async (route) => {
    await hasWritten;
    await route.continue();
  });
  await page.getByRole('button', { name: 'Generar resumen con IA' }).click();
  if (notes) await page.getByRole('button', { name: 'Seguir' }).click();
  await page.getByRole('button', { name: 'Generar', exact: true }).click();
  if (notes) await writeBehind(other, 'Dos', ' de Eva');
  else {
    await text(other).click();
    await other.keyboard.type('Dos de Eva', { delay: 30 });
  }
  await page.getByText('Dos de Eva').waitFor();
  go();
  for (const each of [page, other]) {
    await each.getByText('revisar el contrato').waitFor();
    await expect.poll(async () => (await lines(each)).at(-1)).toBe('Dos de Eva');
    expect((await lines(each)).filter((line) => /Antes|Uno|Dos/.test(line))).toHaveLength(1);
    await each.close();
  }
});

it('a file that arrives when its recap was left stands in it all the same', async () => {
  const recap = await makeRecap({ name: 'Con foto', notes: '<p>Uno</p>' });
  const page = await open(recap);
  let arrive = () => {};
  const hasLeft = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  await page.route('**/object/editor-assets/**', async (route) => {
    await hasLeft;
    await route.continue();
  });
  await writeBehind(page, 'Uno', ' de Ana');
  await paste(page, {}, [{ name: 'foto.png', type: 'image/png' }]);
  await page.getByText('Subiendo').waitFor();
  await page.getByRole('button', { name: 'Volver al listado' }).click();
  await text(page).waitFor({ state: 'hidden' });
  arrive();
  await expect
    .poll(async () => (await stored(recap)).notes)
    .toMatch(/Uno de Ana.*"url":"[^"]+\/editor-assets\//);
  await page.close();
});

it('what a closed page could not save is saved at the next start, whatever is opened then', async () => {
  const recap = await makeRecap({ name: 'Sin red', notes: '<p>Uno</p>' });
  const page = await open(recap);
  const isSaving = page.waitForRequest('**/update-meeting*');
  await page.route('**/update-meeting*', (route) => route.abort());
  await writeBehind(page, 'Uno', ' de Ana');
  await isSaving;
  await page.close();
  expect((await stored(recap)).notes).toBe('<p>Uno</p>');
  await ana.open(`/workspace?tab=tasks&ws=${workspace}`);
  await expect.poll(async () => (await stored(recap)).notes).toContain('Uno de Ana');
});

it('two who write in one summary at the same time both keep their words', async () => {
  const recap = await makeRecap({ name: 'De a dos', notes: '<p>Uno</p><p>Dos</p>' });
  const [first, second] = [await open(recap), await open(recap)];
  await Promise.all([writeBehind(first, 'Uno', ' de Ana'), writeBehind(second, 'Dos', ' de Eva')]);
  const both = expect.arrayContaining(['Uno de Ana', 'Dos de Eva']);
  for (const page of [first, second]) {
    await expect.poll(() => lines(page)).toEqual(both);
    await page.close();
  }
});

it("one's own part is there again as it was written, on this page and on another one", async () => {
  const recap = await makeRecap({
    name: 'Con Ana',
    transcription: 'Yo: Yo armo el presupuesto de redes.\nEva: Bien.',
  });
  const ownPart = async (page: Page) => {
    await page.getByRole('tab', { name: 'Vos' }).click();
    return page.locator('[data-tab="mi-parte"] .bn-editor');
  };
  const writeIn = async (page: Page, words: string) => {
    await (await ownPart(page)).getByText('presupuesto').click();
    await page.keyboard.press('End');
    await page.keyboard.type(words, { delay: 20 });
  };
  const page = await open(recap);
  const other = await open(recap);
  await ownPart(other);
  await writeIn(page, ' Uno.');
  await page.getByRole('button', { name: 'Volver al listado' }).click();
  await page.getByText('Con Ana').click();
  await (await ownPart(page)).getByText('redes. Uno.').waitFor();
  await writeIn(page, ' Dos.');
  await page.getByRole('button', { name: 'Volver al listado' }).click();

  // This one has had it open since before.
  await writeIn(other, ' Tres.');
  await expect
    .poll(async () => {
      const { db } = theStage.server.services;
      return db.one(sql`select content from own_parts where meeting_id = ${recap}`);
    })
    .toMatchObject({ content: expect.stringMatching(/redes\.(?=.* Uno\. Dos\.)(?=.* Tres\.)/) });
  await (await ownPart(other)).getByText('Uno. Dos.').waitFor();
});

it('what a colleague was writing in a recap that is taken away stays theirs', async () => {
  await confirmedAccount(theStage, 'beto@example.com', { terms: true });
  await makeWorkspace(theStage, 'beto@example.com', 'Oeste');
  await theStage.server.services.db.run(sql`
    insert into workspace_members (workspace_id, user_id, role)
    select ${workspace}, id, 'editor' from users where email = 'beto@example.com'`);
  const beto = await theStage.profile();
  await signIn(beto, 'beto@example.com');
  const recap = await makeRecap({ name: 'Prestada', notes: '<p>Uno</p>' });
  const page = await beto.open(`/workspace?tab=transcriber&ws=${workspace}&recap=${recap}`);
  await text(page).waitFor();
  const own = await makeWorkspace(theStage, 'ana@example.com', 'Mía');
  await writeBehind(page, 'Uno', ' y lo de Beto');
  await call(home, 'move-to-workspace', { tipo: 'recap', id: recap, workspace_id: own });
  await page.getByText('No pudimos abrir este recap').waitFor();
  await page.getByText('Uno y lo de Beto').waitFor();
  expect((await stored(recap)).notes).toBe('<p>Uno</p>');
  await page.getByRole('button', { name: 'Descartar' }).click();
  await page.getByText('lo de Beto').waitFor({ state: 'hidden' });
  await page.reload();
  await page.getByText('No pudimos abrir este recap').waitFor();
  expect(await page.getByText('lo de Beto').count()).toBe(0);
});

it('the part with who spoke says why it names nobody', async () => {
  const said = 'Hola a todos. Hay que mandar la factura.';
  const notice = 'No se distinguió quién habla';
  for (const [transcription_diarized, isTold] of [
    [said, true],
    [`[0:00] Ana: ${said}`, false],
  ] as const) {
    const page = await open(await makeRecap({ transcription: said, transcription_diarized }));
    await page.getByRole('tab', { name: 'Hablantes' }).click();
    await page.getByText(said).last().waitFor();
    expect(await page.getByText(notice).isVisible()).toBe(isTold);
    await page.close();
  }
});
