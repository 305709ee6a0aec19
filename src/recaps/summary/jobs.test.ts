// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { ServerFunctionError } from '../../backend/caller';
import { getMeeting } from '../../backend/calls/recaps';
import {
  CutSummaryError,
  type SummaryCallbacks,
  summarizeMeeting,
} from '../../backend/calls/summary';
import { cambiarIdioma } from '../../i18n';
import type { Meeting } from '../../records/meeting';
import {
  clearSummaryJob,
  getSummaryJob,
  runningSummaryJob,
  startSummaryJob,
  takeSummary,
  trackServerSummary,
} from './jobs';

vi.mock('../../backend/calls/summary', async (original) => ({
  ...(await original<object>()),
  summarizeMeeting: vi.fn(),
}));
vi.mock('../../backend/calls/recaps', () => ({ getMeeting: vi.fn() }));

cambiarIdioma('es', { reload: false });
beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => {
  for (const id of [1, 2]) clearSummaryJob(id);
  vi.useRealTimers();
});

const getToken = () => 't';
const start = (meetingId: number, resumenAnterior?: string) =>
  startSummaryJob({ meetingId, workspaceId: 'w', getToken, resumenAnterior });
/** What the server says to the summary that was started last. */
const server = () => vi.mocked(summarizeMeeting).mock.lastCall?.[4] as SummaryCallbacks;
const cutOff = () => server().onError?.(new CutSummaryError('se cortó'));
const stored = (summary: string) => vi.mocked(getMeeting).mockResolvedValue({ summary } as Meeting);

test('a summary grows, is finished, and is taken once', () => {
  expect(start(1)).toBe(true);
  server().onProgress?.({ hechos: 1, total: 3 });
  expect(getSummaryJob('1')).toMatchObject({
    estado: 'generando',
    avance: { hechos: 1, total: 3 },
  });
  server().onChunk?.('# Nor', '# Nor');
  expect(getSummaryJob(1)).toMatchObject({ texto: '# Nor', avance: null });
  expect(takeSummary(1)).toBeNull();
  server().onDone?.('# Norte\n');
  expect([takeSummary(1), takeSummary(1), getSummaryJob(1)]).toEqual(['# Norte', null, null]);
});

test('one summary at a time; one that ended makes room for the next', () => {
  start(1);
  expect([start(1), start(2), runningSummaryJob()]).toEqual([false, false, '1']);
  server().onDone?.(' ');
  expect(getSummaryJob(1)).toMatchObject({
    estado: 'error',
    error: 'La IA no devolvió un resumen',
  });
  expect(start(2)).toBe(true);
  server().onError?.(new Error('Sin modelo'));
  expect(getSummaryJob(2)).toMatchObject({ estado: 'error', error: 'Sin modelo' });
});

test('after a cut only a newer summary counts', async () => {
  start(1, 'viejo');
  server().onChunk?.('a', 'a');
  cutOff();
  expect(getSummaryJob(1)).toMatchObject({ estado: 'segundo_plano', texto: '' });
  stored(' viejo ');
  await vi.advanceTimersByTimeAsync(15_000);
  expect(getSummaryJob(1)?.estado).toBe('segundo_plano');
  stored('nuevo\n');
  await vi.advanceTimersByTimeAsync(1_000);
  expect(takeSummary(1)).toBe('nuevo');
});

test('after a cut a summary that failed on the server is told at once', async () => {
  start(1, 'viejo');
  cutOff();
  vi.mocked(getMeeting).mockResolvedValue({ summary: 'viejo', summary_underway: false } as Meeting);
  await vi.advanceTimersByTimeAsync(4_000);
  expect(getSummaryJob(1)?.estado).toBe('error');
});

test('a summary that the server may not have heard of is asked for again, unless it is writing it', async () => {
  const asked = () => vi.mocked(summarizeMeeting).mock.calls.length;
  const noAnswer = () => server().onError?.(new TypeError('Failed to fetch'));
  const answers = (now: Partial<Meeting>) =>
    vi.mocked(getMeeting).mockResolvedValue(now as Meeting);
  start(1, 'viejo');
  const before = asked();
  vi.mocked(getMeeting).mockRejectedValue(new TypeError('Failed to fetch'));
  noAnswer();
  await vi.advanceTimersByTimeAsync(4_000);
  expect(asked()).toBe(before);
  answers({ summary: 'viejo', summary_underway: true });
  await vi.advanceTimersByTimeAsync(4_000);
  expect(asked()).toBe(before);
  answers({ summary: 'viejo', summary_underway: false });
  await vi.advanceTimersByTimeAsync(8_000);
  expect([asked(), getSummaryJob(1)?.estado]).toEqual([before + 1, 'generando']);
  noAnswer();
  await vi.advanceTimersByTimeAsync(4_000);
  noAnswer();
  expect(getSummaryJob(1)).toMatchObject({
    estado: 'error',
    error: 'El servidor no responde. Revisá tu conexión y probá de nuevo.',
  });
});

describe('a later page', () => {
  /** Loads the page again and opens the recap, which the server has like this by now. */
  async function reopen(now: Partial<Meeting>) {
    vi.resetModules();
    const page = await import('./jobs');
    const recap = { summary: 'viejo', notes: 'texto nuevo', ...now } as Meeting;
    void page.resumeSummaryJob({ meetingId: 1, getToken }, recap);
    await vi.advanceTimersByTimeAsync(0);
    return page;
  }
  beforeEach(() => {
    const request = (_: string, __: object, run: (lock: object) => unknown) => run({});
    Object.assign(navigator, { locks: { request } });
    const recap = { meetingId: 1, resumenAnterior: 'viejo', notasAnteriores: 'texto viejo' };
    startSummaryJob({ ...recap, workspaceId: 'w', getToken });
  });

  test('takes the summary that an earlier one asked for, once', async () => {
    const page = await reopen({ summary: 'más nuevo' });
    expect(page.takeSummary(1)).toBe('más nuevo');
    expect((await reopen({ summary: 'más nuevo' })).getSummaryJob(1)).toBeNull();
  });

  test('goes on waiting for it', async () => {
    const page = await reopen({});
    expect(page.runningSummaryJob()).toBe('1');
    stored('más nuevo');
    const { eventBus } = await import('../../backend/events');
    eventBus.emit('workspace:meetings:changed', { filas: [1] });
    await vi.advanceTimersByTimeAsync(0);
    expect(page.takeSummary(1)).toBe('más nuevo');
  });

  test('knows the text that it was asked on, whatever was written since', async () => {
    const wanted = { notasAnteriores: 'texto viejo' };
    expect((await reopen({ summary: 'más nuevo' })).getSummaryJob(1)).toMatchObject(wanted);
  });
});

test('a summary that never arrives is given up in the end', async () => {
  vi.mocked(getMeeting).mockReset().mockRejectedValue(new Error('Sin red'));
  trackServerSummary({ meetingId: 2, getToken });
  await vi.advanceTimersByTimeAsync(415_999);
  expect(getSummaryJob(2)?.estado).toBe('segundo_plano');
  await vi.advanceTimersByTimeAsync(1);
  expect(getSummaryJob(2)).toMatchObject({
    estado: 'error',
    error: 'El resumen no llegó a guardarse. Probá generarlo de nuevo.',
  });
  expect(getMeeting).toHaveBeenCalledTimes(18);
});

test('nobody waits for the summary of a recap that was deleted', async () => {
  vi.mocked(getMeeting).mockRejectedValue(new ServerFunctionError('Ya no está', 404, {}));
  trackServerSummary({ meetingId: 2, getToken });
  await vi.advanceTimersByTimeAsync(4_000);
  expect(start(1)).toBe(true);
});
