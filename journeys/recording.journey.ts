import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { stage } from './harness';
import { countWindows, partsUpTo, signedIn, startRecording } from './recorder';
import { babbleFile, speechModel } from './speech';

const story = stage({}, { hears: await babbleFile() });
const model = await speechModel(story);

it('a meeting becomes a recap with every word, whatever fails while it is recorded', async () => {
  const page = await signedIn(story, 'ana@example.com');

  countWindows(model);
  model.fails(502);

  const recorder = await startRecording(page);
  await recorder.getByText('parte número 1 ').waitFor();

  await story.stop();
  await recorder.getByText(/^Sin conexión/).waitFor();
  await story.restart();
  await recorder.getByText('parte número 4 ').waitFor();
  await recorder.getByRole('button', { name: 'Detener' }).dblclick();
  await recorder.waitFor({ state: 'detached' });

  // Its summary was begun by itself once the last word was there, and says what there is to do.
  await page.getByRole('button', { name: 'Recaps' }).first().click();
  await page.getByRole('heading', { name: 'Para hacer' }).waitFor();
  await page.getByRole('tab', { name: /Accionables\s*\d/ }).waitFor();

  const recaps = await story.server.services.db.many<{ transcription: string }>(
    sql`select transcription from meetings where deleted_at is null`,
  );
  const parts = recaps[0]?.transcription.match(/parte/g)?.length ?? 0;
  expect(parts).toBeGreaterThanOrEqual(4);
  expect(recaps).toEqual([{ transcription: partsUpTo(parts).join(' ') }]);
});
