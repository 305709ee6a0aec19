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
  await story.restart({ aiUrl: model.url, speechUrl: model.url });
});
afterAll(() => model?.stop());

it('a meeting becomes a recap with every word, whatever fails while it is recorded', async () => {
  const page = await signedIn(story, 'ana@example.com');

  // Each window says the number after the last one that was heard: a lost one would be said again.
  model.says(({ path, text }) => {
    if (!path.includes('/audio/')) return '- [ ] Ana manda la propuesta el viernes.';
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
  expect(parts).toBeGreaterThan(3);
  const whole = Array.from({ length: parts }, (_, index) => part(index + 1)).join(' ');
  expect(recaps).toEqual([{ transcription: whole }]);
});

const part = (number: number) => `Ahora viene la parte número ${number} de la reunión.`;
