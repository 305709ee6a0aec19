// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from '../../backend/testing/fakeBackend';
import { storeTokens } from '../../backend/tokens';
import { forgetTypedTexts } from '../../backend/typedText';
import { knownNamesOf } from '../../records/lines/names';
import { DayNote } from '../store/DayNote';
import { DayLines } from './DayLines';

beforeEach(() => {
  vi.useFakeTimers();
  for (const method of ['error', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  storeTokens(tokenFor(3600));
});
afterEach(() => {
  forgetTypedTexts();
  vi.useRealTimers();
});

test('tasks that were written while the server was away are told once it is back, the newest alone', async () => {
  let status = 502;
  const { calls } = fakeBackend({ '*': () => ({ status, body: { data: {} } }) });
  const told = () =>
    calls
      .splice(0)
      .filter(({ name }) => name === 'sync-note-lines')
      .map(({ body }) => (body.lines as { text: string }[]).map(({ text }) => text));

  const backend = { workspaceId: 'w', getToken: () => tokenFor(3600), isReadOnly: false };
  const day = new DayNote(backend, { id: 1, date: '2026-03-11', content: '', content_hash: null });
  const lines = new DayLines(day, { known: knownNamesOf([]), isMonthFirst: false }, backend);
  const close = lines.open();
  for (const task of ['Llamar a la imprenta', 'Enviar el presupuesto']) {
    day.type(`<p>${task}</p>`);
    await vi.advanceTimersByTimeAsync(2_000);
  }
  expect(told()).toEqual([['Llamar a la imprenta'], ['Enviar el presupuesto']]);
  status = 200;
  await vi.advanceTimersByTimeAsync(30_000);
  expect(told()).toEqual([['Enviar el presupuesto']]);
  close();
});
