import type { Transcript } from '../../records/speech';
import { authFetch, ServerFunctionError, type ServerReply, timeoutForFunction } from '../caller';
import { FUNCTIONS_BASE_URL } from '../config';
import { emitInsufficientBalance } from '../events';
import { callForData, type Token } from './request';

export type { Token };

/** Whoever is about to record asks with `prepare`: the model then begins to come, if it isn't there. */
export const getSpeechState = ({ prepare = false } = {}, token?: Token) =>
  callForData('speech-state', { prepare }, token);

/** Nobody has been heard for long: the person may have forgotten the recording. */
export const avisarGrabacionSinVoz = (
  workspaceId: string,
  silence: { minutos: number; titulo: string; donde: 'escritorio' | 'web' },
  token?: Token,
) => callForData('tell-silent-recording', { workspace_id: workspaceId, ...silence }, token);

/** Adds words to the end of a transcript, unless it has those up to this second already. */
export const continueTranscript = (
  recapId: number,
  text: string,
  heardUntil: number,
  token?: Token,
) =>
  callForData('continue-transcript', { meeting_id: recapId, text, heard_until: heardUntil }, token);

export type OpcionesDeTranscripcion = {
  /** The code of the language; without one it is found out. */
  idioma?: string | null;
  traducirAlIngles?: boolean;
  /** What was said before the window. */
  prompt?: string;
};

/**
 * The words of one window of a recording, which is read in any form where a service does it, and as WAV where the
 * server does. While its model is still coming the error has the code "modelo_en_camino" and says in
 * `data.percent` how far it is: the window waits.
 */
export const transcribirVentana = (
  workspaceId: string,
  window: Blob,
  token: Token,
  options: OpcionesDeTranscripcion = {},
): Promise<Transcript> => transcribe(workspaceId, window, token, options);

/** The same with the time of every word. */
export async function transcribirConTiempos(
  workspaceId: string,
  audio: Blob,
  token: Token,
  options: OpcionesDeTranscripcion = {},
): Promise<Omit<Transcript, 'text'> & { transcript: string }> {
  const { text, ...heard } = await transcribe(workspaceId, audio, token, options, { words: '1' });
  return { ...heard, transcript: text };
}

async function transcribe(
  workspaceId: string,
  audio: Blob,
  token: Token,
  { idioma, traducirAlIngles, prompt }: OpcionesDeTranscripcion,
  more: Record<string, string> = {},
): Promise<Transcript> {
  const form = new FormData();
  form.set('workspace_id', workspaceId);
  form.set('audio', audio);
  if (idioma) form.set('language', idioma);
  if (traducirAlIngles) form.set('translate', '1');
  if (prompt) form.set('prompt', prompt);
  for (const [name, value] of Object.entries(more)) form.set(name, value);
  const signal = AbortSignal.timeout(timeoutForFunction('transcribe-audio'));
  const address = `${FUNCTIONS_BASE_URL}/transcribe-audio`;
  const response = await authFetch(address, token, { method: 'POST', body: form, signal });
  const reply: ServerReply<Transcript> = await response.json().catch(() => ({}));
  if (response.ok && reply.data) return reply.data;
  const message = reply.error || `HTTP ${response.status}`;
  emitInsufficientBalance(message);
  throw new ServerFunctionError(message, response.status, reply);
}
