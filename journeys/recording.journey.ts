import { afterAll, beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { type FakeModel, startFakeModel } from '../server/testing/fakeModel';
import { stage } from './harness';
import { signedIn, startRecording } from './recorder';
import { babbleFile } from './speech';

const story = stage({}, { hears: await babbleFile() });
let model: FakeModel;
beforeAll(async () => {
  model = await startFakeModel();
  await story.restart({ speechUrl: model.url });
});
afterAll(() => model?.stop());

it('a meeting becomes a recap with every word, whatever fails while it is recorded', async () => {
  const page = await signedIn(story, 'ana@example.com');

  // Each window says the number after the last one that was heard: a lost one would be said again.
  model.says(({ text }) => {
    const last = [...text.matchAll(/parte número (\d+)/g)].at(-1)?.[1] ?? 0;
    return part(Number(last) + 1);
  });
  model.fails(502);

  const recorder = await startRecording(page);
  await recorder.getByText('parte número 1 ').waitFor();

  await story.stop();
  await recorder.getByText(/^Sin conexión/).waitFor({ timeout: 30_000 });
  await story.restart();
  await recorder.getByText('parte número 2 ').waitFor({ timeout: 30_000 });
  await recorder.getByRole('button', { name: 'Detener' }).dblclick();
  await recorder.waitFor({ state: 'detached', timeout: 30_000 });

  const recaps = await story.server.services.db.many<{ transcription: string }>(
    sql`select transcription from meetings where deleted_at is null`,
  );
  const parts = recaps[0]?.transcription.match(/parte/g)?.length ?? 0;
  expect(parts).toBeGreaterThanOrEqual(2);
  const whole = Array.from({ length: parts }, (_, index) => part(index + 1)).join(' ');
  expect(recaps).toEqual([{ transcription: whole }]);

  // Its summary was begun by itself, and says what there is to do.
  await page.getByRole('button', { name: 'Recaps' }).first().click();
  await page.getByRole('heading', { name: 'Para hacer' }).waitFor();
  await page.getByRole('tab', { name: /Accionables\s*\d/ }).waitFor();
});

const part = (number: number) => `Ana tiene que mandar la parte número ${number} el viernes.`;
