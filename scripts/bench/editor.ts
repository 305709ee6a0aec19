import type { Browser, Page } from 'playwright-core';
import { busy, openBarePage } from './barePages/open';
import { middleOf, report } from './report';
import { type ServerApart, type Setting, serverApart } from './setting';
import { signedIn } from './signedIn';

const BLOCKS = 2_000;
const NAMES = 60;
const EDITOR = '.bn-editor[contenteditable=true]';
const SETTLED_MS = 3_000;

/** They take turns, so that whatever else the machine does falls on both. */
const ROUNDS = 4;
/** Typed at a person's speed. In the pause behind it the text is saved. */
const SENTENCE = 'lo vemos el jueves con todo el equipo, y después se lo contamos a los demás. ';
const KEY_EVERY_MS = 130;
const PAUSE_MS = 2_000;

/**
 * A long text with names of the atlas in it, as people have it: a document that a colleague has open, too, and that
 * is saved while one types. Beside it the bare component that the editor is built on, in a page of its own. Counted is
 * the time that a page's thread works.
 */
export async function longDocument({ browser, buildDir }: Setting): Promise<void> {
  const server = await serverApart({ buildDir, people: 2 });
  const [ours, colleague] = await openDocuments(browser, server);
  const bare = await openBarePage(browser, 'editor');
  const taken = { opening: [] as number[], key: [] as number[], heard: [] as number[] };
  const bareTaken = { opening: [] as number[], key: [] as number[] };
  for (let round = 0; round < ROUNDS; round++) {
    bareTaken.opening.push(await busy(bare, () => showBare(bare)));
    bareTaken.key.push(await busy(bare, await typing(bare)));
    taken.opening.push(await busy(ours, () => openAgain(ours)));
    const type = await typing(ours);
    taken.heard.push(await busy(colleague, async () => taken.key.push(await busy(ours, type))));
  }
  const [opening, key] = [middleOf(bareTaken.opening), middleOf(bareTaken.key)];
  const unit = "times the bare component's";
  report(`a key among ${BLOCKS} blocks`, { value: middleOf(taken.key) / key, unit, goal: 2 });
  report("  a colleague's key", { value: middleOf(taken.heard) / key, unit });
  report('  opening them', { value: middleOf(taken.opening) / opening, unit });
  await Promise.all([ours, colleague].map((page) => page.context().close()));
  await bare.close();
  await server.stop();
}

const names = Array.from({ length: NAMES }, (_, index) => `Proyecto ${index + 1}`);

const lines = Array.from({ length: BLOCKS }, (_, index) => {
  const text = `Línea ${index + 1}: hablamos de ${names[index % NAMES]} y quedó para mañana.`;
  return { type: 'paragraph' as const, content: [{ type: 'text' as const, text, styles: {} }] };
});

/** The long document in the pages of two people. */
async function openDocuments(browser: Browser, { url, people, workspaceId }: ServerApart) {
  const [person] = people;
  const workspace_id = workspaceId;
  const entities = names.map((canonical_name) => ({ canonical_name, type: 'project' }));
  await person.call('upsert-knowledge', { workspace_id, entities });
  await person.call('create-document', { workspace_id, name: 'Corto' });
  const content = JSON.stringify(lines);
  const { body } = await person.call('create-document', { workspace_id, name: 'Largo', content });
  const pages: Page[] = [];
  for (const reader of people) {
    const page = await (await signedIn(browser, reader)).newPage();
    await page.goto(`${url}/workspace?tab=documents&ws=${workspace_id}&doc=${body.data.id}`);
    await lineOf(page).waitFor();
    pages.push(page);
  }
  return pages as [Page, Page];
}

const lineOf = (page: Page) => page.locator(EDITOR).getByText(`Línea ${BLOCKS / 2}:`);

/** As one comes back from another document. */
async function openAgain(page: Page) {
  const open = (name: string) => page.getByRole('treeitem', { name, exact: true }).click();
  await open('Corto');
  await lineOf(page).waitFor({ state: 'detached' });
  await open('Largo');
  await lineOf(page).waitFor();
  await page.waitForTimeout(SETTLED_MS);
}

/** Puts the cursor into the middle of the text. Answers what types there. */
async function typing(page: Page) {
  await lineOf(page).click();
  await page.keyboard.press('End');
  // The side menu goes with the first one.
  await page.keyboard.type(' ');
  await page.waitForTimeout(PAUSE_MS);
  return async () => {
    await page.keyboard.type(SENTENCE, { delay: KEY_EVERY_MS });
    await page.waitForTimeout(PAUSE_MS);
  };
}

async function showBare(page: Page) {
  await page.evaluate((blocks) => {
    (window as unknown as { show(shown: typeof blocks): void }).show(blocks);
  }, lines);
  await lineOf(page).waitFor();
  await page.waitForTimeout(SETTLED_MS);
}
