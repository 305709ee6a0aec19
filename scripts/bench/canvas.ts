import type { Page } from 'playwright-core';
import { at, middleOf, report } from './report';
import { type Setting, serverApart } from './setting';
import { signedIn } from './signedIn';
import { drawBesideBare } from './strokes';

const ELEMENTS = 2_000;
const STROKES = 30;

const COUNT_PICTURES = `
  window.pictures = [];
  const count = (time) => { window.pictures.push(time); requestAnimationFrame(count); };
  requestAnimationFrame(count);`;

/** When the pointer moved last, in the page of whoever draws. */
const WATCH_POINTER = `
  window.addEventListener('pointermove', ({ buttons }) => {
    if (buttons) window.drawnAt = performance.timeOrigin + performance.now();
  }, true);`;

/** When a place of the board changed last, in the page of whoever looks on. */
const watchPlace = ([x, y]: number[]) => `new Promise((resolve) => {
  const surface = document.querySelector('canvas.static');
  const { left, top } = surface.getBoundingClientRect();
  const read = () =>
    String(surface.getContext('2d').getImageData(${x} - left, ${y} - top, 60, 35).data);
  let [before, changedAt] = [read(), Infinity];
  const look = () => {
    const time = performance.timeOrigin + performance.now();
    const now = read();
    if (now !== before) changedAt = time;
    before = now;
    if (time - changedAt > 600) resolve(changedAt);
    else requestAnimationFrame(look);
  };
  look();
})`;

/**
 * A large board: what drawing on it costs, how many pictures a drag has, and how long after a stroke a colleague sees
 * all of it.
 */
export async function largeBoard({ browser, buildDir }: Setting): Promise<void> {
  const { url, people, workspaceId: workspace_id, stop } = await serverApart({ buildDir });
  const [person] = people;
  const content = { elements: manyElements(), appState: {}, files: null };
  const makeBoard = async (name: string): Promise<number> => {
    const { body } = await person.call('create-canvas', { workspace_id, name });
    await person.call('update-canvas', { workspace_id, id: body.data.id, content }, 'PUT');
    return body.data.id;
  };
  const open = async (id: number) => {
    const page = await (await signedIn(browser, person)).newPage();
    await page.goto(`${url}/workspace?tab=canvas&ws=${workspace_id}&canvas=${id}`);
    await page.locator('canvas.interactive').waitFor();
    await page.waitForTimeout(1_500);
    return page;
  };
  const alone = await open(await makeBoard('Solo'));
  await drawBesideBare(browser, alone, content);
  await alone.context().close();
  const id = await makeBoard('Grande');
  const [writer, reader] = [await open(id), await open(id)];
  const waits = await strokesUntilSeen(writer, reader);
  report(`until others see a stroke among ${ELEMENTS}`, { value: middleOf(waits), unit: 'ms' });
  report('  95 of 100 within', { value: at(waits, 0.95), unit: 'ms' });
  report('  a shape is dragged', { value: await picturesOfDrag(writer), unit: 'pictures/s' });
  await Promise.all([writer, reader].map((page) => page.context().close()));
  await stop();
}

const DIGITS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz';

/** Shapes, texts, strokes and arrows in turn. */
const manyElements = () =>
  Array.from({ length: ELEMENTS }, (_, index) => {
    const place = { x: (index % 50) * 130, y: Math.floor(index / 50) * 110 };
    const size = { width: 100, height: 70 };
    // As they are stored: without a layer each would count as changed by whoever opens the board.
    const layer = `b${DIGITS[Math.floor(index / 62)]}${DIGITS[index % 62]}`;
    const version = { version: 1, versionNonce: index, seed: index, index: layer };
    const common = { id: `e${index}`, ...place, ...size, ...version };
    const wave = Array.from({ length: 40 }, (_, at) => [at * 2.5, 35 + 30 * Math.sin(at / 4)]);
    const kinds = [
      { type: 'rectangle', backgroundColor: '#a6ccf5', fillStyle: 'solid' },
      { type: 'text', text: `Idea ${index}`, fontSize: 20 },
      { type: 'freedraw', points: wave, pressures: [], simulatePressure: true },
      { type: 'arrow', points: [wave[0], wave.at(-1)] },
    ];
    return { ...common, ...kinds[index % 4] };
  });

async function strokesUntilSeen(writer: Page, reader: Page): Promise<number[]> {
  await writer.evaluate(WATCH_POINTER);
  await writer.keyboard.press('p');
  const waits: number[] = [];
  for (let stroke = 0; stroke < STROKES; stroke++) {
    const [x, y] = [700 + (stroke % 6) * 80, 200 + Math.floor(stroke / 6) * 70];
    const seen = reader.evaluate<number>(watchPlace([x, y - 5]));
    await writer.mouse.move(x, y);
    await writer.mouse.down();
    for (let step = 1; step <= 20; step++) {
      await writer.mouse.move(x + step * 2.5, y + (step % 5) * 5);
      await writer.waitForTimeout(12);
    }
    await writer.mouse.up();
    waits.push((await seen) - (await writer.evaluate<number>('window.drawnAt')));
  }
  return waits;
}

async function picturesOfDrag(page: Page): Promise<number> {
  await page.keyboard.press('v');
  await page.mouse.move(640, 250);
  await page.mouse.down();
  await page.evaluate(COUNT_PICTURES);
  for (let step = 0; step < 120; step++) {
    await page.mouse.move(640 + (step % 40) * 8, 250 + (step % 60) * 4);
  }
  const frames = await page.evaluate<number[]>('window.pictures');
  await page.mouse.up();
  return (1000 * (frames.length - 1)) / ((frames.at(-1) ?? 0) - (frames[0] ?? 0));
}
