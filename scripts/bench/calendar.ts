import { addDays, isoDay } from '../../src/records/days';
import { report } from './report';
import { type Setting, serverApart } from './setting';
import { signedIn } from './signedIn';

const EVENTS = 1000;
const TASKS = 300;
const DAYS = 28;

interface Measured {
  drawnAfter: number;
}

/** Notes when the events have come, and when the first of them can be seen. */
const WATCH = `
  localStorage.setItem('qv_cal_view', 'month');
  const fetched = window.fetch;
  window.fetch = async (...asked) => {
    const response = await fetched(...asked);
    if (String(asked[0]).includes('get-events?')) {
      const read = response.json.bind(response);
      response.json = () => read().finally(() => { window.answeredAt = performance.now(); });
    }
    return response;
  };
  new MutationObserver((_, observer) => {
    if (!document.querySelector('[data-month] [title^=Evento]')) return;
    observer.disconnect();
    requestAnimationFrame(() => setTimeout(() => {
      window.drawnAfter = performance.now() - window.answeredAt;
    }));
  }).observe(document, { childList: true, subtree: true });`;

const COUNT_PICTURES = `
  window.pictures = [];
  const count = (time) => { window.pictures.push(time); requestAnimationFrame(count); };
  requestAnimationFrame(count);`;

/** A full month: how long after the server's answer it is drawn, and how many pictures a drag has. */
export async function fullMonth({ browser, buildDir }: Setting): Promise<void> {
  const { url, people, workspaceId: workspace_id, stop } = await serverApart({ buildDir });
  const [person] = people;
  const today = isoDay();
  const dayOf = (index: number) => addDays(today, index % DAYS);
  for (let index = 0; index < EVENTS; index++) {
    const start_time = `${String(8 + (index % 11)).padStart(2, '0')}:00`;
    const when = { start_date: dayOf(index), start_time };
    await person.call('create-event', { workspace_id, title: `Evento ${index}`, ...when });
  }
  for (let index = 0; index < TASKS; index++) {
    const due_date = dayOf(index);
    await person.call('create-task', { workspace_id, title: `Tarea ${index}`, due_date });
  }

  const context = await signedIn(browser, person);
  const page = await context.newPage();
  await page.addInitScript(WATCH);
  await page.goto(`${url}/workspace?tab=calendar&ws=${workspace_id}`);
  const drawn = await page.waitForFunction(() => (window as unknown as Measured).drawnAfter);
  const drawnAfter = { value: await drawn.jsonValue(), unit: 'ms after the answer', goal: 100 };
  report(`a month of ${EVENTS} events is drawn`, drawnAfter);

  await page.getByRole('tab').last().click();
  const block = page.locator('[data-movible]').first();
  await block.scrollIntoViewIfNeeded();
  const { x, y } = (await block.boundingBox()) ?? { x: 0, y: 0 };
  await page.mouse.move(x + 9, y + 12);
  await page.mouse.down();
  await page.evaluate(COUNT_PICTURES);
  for (let step = 0; step < 120; step++) {
    await page.mouse.move(x + 9 + (step % 40) * 8, y + 12 + (step % 60) * 4);
  }
  const frames = await page.evaluate<number[]>('window.pictures');
  const seconds = ((frames.at(-1) ?? 0) - (frames[0] ?? 0)) / 1000;
  const pictures = { value: (frames.length - 1) / seconds, unit: 'pictures/s', least: 50 };
  report('  an event is dragged', pictures);
  await context.close();
  await stop();
}
