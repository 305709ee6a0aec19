import { ServerFunctionError } from '../../backend/caller';
import { getMeeting } from '../../backend/calls/recaps';
import {
  type SummaryOptions,
  type SummaryProgress,
  summarizeMeeting,
} from '../../backend/calls/summary';
import { eventBus, type RowId } from '../../backend/events';
import { isWithoutAnswer } from '../../backend/untilAnswered';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { createSignal } from '../../platform/signal';
import type { Meeting } from '../../records/meeting';
import { textoDeFallo } from '../../ui/textoDeError';
import { awaitAlone, awaitedSummary, awaitSummary, forgetAwaited } from './awaited';

export interface SummaryJob {
  /** "segundo_plano": the server finishes it by itself, and the stored recap is asked for it. */
  estado: 'generando' | 'segundo_plano' | 'listo' | 'error';
  /** What has been written so far, while it is being written. */
  texto: string;
  /** How much of a long meeting has been read; null once there is text. */
  avance: SummaryProgress | null;
  /** The whole summary, once it is ready. */
  markdown: string | null;
  /** The text that it was asked on, and whose place it is to take. */
  notasAnteriores: string;
  error: string;
  meetingId: RowId;
}

type GetToken = () => string | null;

interface Recap {
  meetingId: RowId;
  meetingName?: string;
  getToken: GetToken;
}

/** Summaries outlive every screen: whoever shows the recap next finds its job here. */
const jobs = new Map<string, SummaryJob>();
const changed = createSignal();

export const subscribeSummaryJobs = changed.listen;

export const getSummaryJob = (recapId: RowId | null | undefined): SummaryJob | null =>
  jobs.get(String(recapId)) ?? null;

const isRunning = ({ estado }: SummaryJob) => estado === 'generando' || estado === 'segundo_plano';

/** The id of the recap that is being summarised. */
export function runningSummaryJob(): string | null {
  for (const [id, job] of jobs) if (isRunning(job)) return id;
  return null;
}

export function clearSummaryJob(recapId: RowId) {
  forgetAwaited(recapId);
  if (jobs.delete(String(recapId))) tell();
}

/** The finished summary, to the first who asks: two views of one recap don't both store it. */
export function takeSummary(recapId: RowId): string | null {
  const job = getSummaryJob(recapId);
  if (job?.estado !== 'listo') return null;
  clearSummaryJob(recapId);
  return job.markdown;
}

export interface SummaryStart extends Recap {
  workspaceId: string;
  opciones?: SummaryOptions;
  /** What the server stored before, as it sent it. */
  resumenAnterior?: string;
  /** The text that the summary is to replace, as it stands there now. */
  notasAnteriores?: string;
}

/** Answers whether it started: one summary at a time is written for a page. */
export function startSummaryJob(start: SummaryStart): boolean {
  const { meetingId: id, resumenAnterior = '', notasAnteriores = '' } = start;
  if (!id || runningSummaryJob()) return false;
  void awaitSummary(id, { length: resumenAnterior.trim().length, text: notasAnteriores });
  begin(start, 'generando', notasAnteriores);
  write(start);
  return true;
}

const MOST_STARTS = 3;

function write(start: SummaryStart, starts = 1) {
  const { meetingId: id, workspaceId, getToken, opciones, resumenAnterior = '' } = start;
  summarizeMeeting(id, workspaceId, getToken(), opciones, {
    onProgress: (avance) => patch(id, { avance }),
    onChunk: (_, texto) => patch(id, { texto, avance: null }),
    onDone(text, name) {
      if (text.trim()) complete(id, text.trim(), undefined, name);
      else fail(id, traducir('La IA no devolvió un resumen'));
    },
    onError(error) {
      console.error('Summarize error:', error);
      // The server may be restarting, or have heard it all the same.
      const isUnheard = isWithoutAnswer(error) && starts < MOST_STARTS;
      if (!isUnheard && !('incomplete' in error)) {
        return fail(id, textoDeFallo(error.message, traducir('Error al generar el resumen')));
      }
      patch(id, { estado: 'segundo_plano', texto: '', avance: null });
      const isNew = (summary: string) => summary !== resumenAnterior.trim();
      void waitForStored(start, isNew, isUnheard ? () => startAgain(start, starts + 1) : undefined);
    },
  });
}

function startAgain(start: SummaryStart, starts: number) {
  patch(start.meetingId, { estado: 'generando' });
  write(start, starts);
}

/** For a summary that the server writes without being asked. */
export function trackServerSummary(recap: Recap) {
  if (!recap.meetingId) return;
  begin(recap, 'segundo_plano');
  void waitForStored(recap, () => true);
}

/** Takes the summary that an earlier page asked for and didn't see, or goes on waiting for it. */
export async function resumeSummaryJob(recap: Recap, stored: Meeting): Promise<void> {
  const { meetingId: id } = recap;
  const awaited = awaitedSummary(id);
  if (!awaited || getSummaryJob(id) || !(await awaitAlone(id))) return;
  const isNew = ({ length }: string) => length !== awaited.length;
  const summary = stored.summary?.trim() ?? '';
  if (summary && isNew(summary)) return complete(id, summary, awaited.text);
  begin(recap, 'segundo_plano', awaited.text);
  return waitForStored(recap, isNew);
}

const failNeverStored = (meetingId: RowId) =>
  fail(meetingId, traducir('El resumen no llegó a guardarse. Probá generarlo de nuevo.'));
const ATTEMPTS = 18;
const STEP_MS = 4_000;
const LONGEST_WAIT_MS = 30_000;

/**
 * Looks now and then, and whenever the recap is said to have changed. `onIdle` is what to do where the server
 * isn't writing it; else that is a failure.
 */
async function waitForStored(
  { meetingId, getToken }: Recap,
  isNew: (summary: string) => boolean,
  onIdle?: () => void,
): Promise<void> {
  let hasEnded = false;
  async function look() {
    const stored = await getMeeting(meetingId, getToken()).catch((error) =>
      // No summary comes to what was deleted, and others wait for their turn.
      error instanceof ServerFunctionError && error.status === 404 ? null : undefined,
    );
    if (hasEnded) return;
    const summary = stored?.summary?.trim() ?? '';
    const isThere = summary !== '' && isNew(summary);
    const isIdle =
      stored && (onIdle ? !stored.summary_underway : stored.summary_underway === false);
    hasEnded = isThere || isIdle || stored === null;
    if (isThere) complete(meetingId, summary, undefined, stored?.name);
    else if (isIdle && onIdle) onIdle();
    else if (hasEnded) failNeverStored(meetingId);
  }
  const stop = eventBus.on('workspace:meetings:changed', ({ filas }) => {
    if (!filas || filas.map(String).includes(String(meetingId))) void look();
  });
  for (let attempt = 1; attempt <= ATTEMPTS && !hasEnded; attempt++) {
    // The first one comes as soon as the second.
    const wait = Math.min(STEP_MS * Math.max(1, attempt - 1), LONGEST_WAIT_MS);
    await new Promise((resolve) => setTimeout(resolve, wait));
    if (!hasEnded) await look();
  }
  stop();
  if (!hasEnded) failNeverStored(meetingId);
}

function begin(
  { meetingId, meetingName }: Recap,
  estado: SummaryJob['estado'],
  notasAnteriores = '',
) {
  set(meetingId, { estado, notasAnteriores });
  sendWindowEvent('qv:summary-start', { meetingId, meetingName });
}

function complete(
  meetingId: RowId,
  markdown: string,
  notasAnteriores = getSummaryJob(meetingId)?.notasAnteriores,
  meetingName?: string,
) {
  set(meetingId, { estado: 'listo', markdown, notasAnteriores });
  sendWindowEvent('qv:summary-done', { meetingId, meetingName });
}

function fail(meetingId: RowId, error: string) {
  forgetAwaited(meetingId);
  set(meetingId, { estado: 'error', error });
  sendWindowEvent('qv:summary-error', { meetingId });
}

function set(meetingId: RowId, job: Pick<SummaryJob, 'estado'> & Partial<SummaryJob>) {
  const nothing = { texto: '', avance: null, markdown: null, notasAnteriores: '', error: '' };
  jobs.set(String(meetingId), { ...nothing, ...job, meetingId });
  tell();
}

function patch(meetingId: RowId, fields: Partial<SummaryJob>) {
  const job = getSummaryJob(meetingId);
  if (!job) return;
  jobs.set(String(meetingId), { ...job, ...fields });
  tell();
}

function tell() {
  changed.tell();
}
