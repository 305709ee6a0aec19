import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { stage } from './harness';
import { countWindows, partsUpTo, signedIn, startRecording } from './recorder';
import { babbleFile, speechModel } from './speech';

const story = stage({}, { hears: await babbleFile() });
const model = await speechModel(story);

it('what was said before a page closed without a connection reaches its recap with the next page', async () => {
  const page = await signedIn(story, 'ana@example.com');
  await page.clock.install();
  const device = page.context();
  countWindows(model);
  const recorder = await startRecording(page);
  await recorder.getByText('parte número 1 ').waitFor();
  await device.setOffline(true);
  // A window could not be sent.
  await recorder.getByText(/se retomará automáticamente/).waitFor();
  // However long that takes, people go on talking.
  await page.clock.fastForward('02:05');
  await page.clock.runFor(1000);
  // To the page it is as if the lid had been closed meanwhile.
  await page.getByText(/la computadora estuvo dormida/).waitFor();
  await recorder.getByRole('button', { name: 'Detener' }).waitFor();
  await page.close();
  await device.setOffline(false);

  const pages = await Promise.all([device.newPage(), device.newPage()]);
  await Promise.all(pages.map((each) => each.goto(`${story.url}/workspace`)));
  await Promise.race(pages.map((each) => each.getByText(/^La grabación se cortó a las/).waitFor()));
  const recaps = await story.server.services.db.many<{ transcription: string }>(
    sql`select transcription from meetings`,
  );
  const [before = '', after = '', ...more] = recaps[0]?.transcription.split('\n') ?? [];
  expect([recaps.length, more]).toEqual([1, []]);
  const parts = partsUpTo(before.match(/parte/g)?.length ?? 0);
  expect([before, after]).toEqual([parts.join(' '), partsUpTo(parts.length + 1).at(-1)]);
});
