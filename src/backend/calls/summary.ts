import { traducir } from '../../i18n';
import { placeholderStripper, stripPlaceholderValues } from '../../records/placeholders';
import { authFetch, functionRequest, ServerFunctionError, type ServerReply } from '../caller';
import { trackBackendWrite } from '../dataChanged';
import { emitInsufficientBalance } from '../events';
import type { Token } from './request';

export { stripPlaceholderValues, stripPlaceholderValuesHtml } from '../../records/placeholders';

export type SummaryOptions = {
  length?: string;
  template?: string;
  customInstructions?: string;
  templateStructure?: string;
};

/** How many parts of a long recap have been read. */
export type SummaryProgress = { hechos: number; total: number };

export type SummaryCallbacks = {
  /** What was added, and the whole text so far. */
  onChunk?(delta: string, text: string): void;
  onDone?(text: string): void;
  onError?(error: Error): void;
  onProgress?(pipeline: SummaryProgress): void;
  onTranscripcion?(text: string): void;
};

/** The stream ended early. The server finishes the summary by itself and stores it. */
export class CutSummaryError extends Error {
  readonly incomplete = true;
}

/**
 * Asks for the summary of a recap and tells how it is being written. Aborting what is returned ends
 * everything without another word.
 */
export function summarizeMeeting(
  meetingId: number | string,
  workspaceId: string,
  token?: Token,
  options: SummaryOptions = {},
  callbacks: SummaryCallbacks = {},
): AbortController {
  const cancel = new AbortController();
  const fields = {
    meeting_id: meetingId,
    workspace_id: workspaceId,
    length: options.length ?? 'balanced',
    template: options.template ?? 'structured',
    custom_instructions: options.customInstructions ?? '',
    template_structure: options.templateStructure ?? '',
  };
  stream(fields, token, callbacks, cancel.signal).catch((error) => {
    if (!cancel.signal.aborted) callbacks.onError?.(error);
  });
  return cancel;
}

async function stream(
  fields: object,
  token: Token,
  callbacks: SummaryCallbacks,
  signal: AbortSignal,
): Promise<void> {
  const [url, init] = functionRequest('summarize-meeting', fields, 'POST');
  trackBackendWrite('summarize-meeting');
  const response = await authFetch(url, token, { ...init, signal });
  if (!response.ok) throw await refusal(response);

  const summary = summaryText(callbacks);
  for await (const line of linesOf(response)) {
    if (signal.aborted) return;
    if (!line.startsWith('data: ')) continue;
    const payload = line.slice('data: '.length).trim();
    if (payload === '[DONE]') {
      callbacks.onDone?.(summary.clean());
      return;
    }
    try {
      summary.take(JSON.parse(payload));
    } catch {
      // One event that can't be read, or shown, doesn't end the others.
    }
  }
  throw cut();
}

async function refusal(response: Response): Promise<Error> {
  const reply: ServerReply = (await response.json().catch(() => null)) ?? {};
  const message = reply.error || `HTTP ${response.status}`;
  emitInsufficientBalance(message);
  return new ServerFunctionError(message, response.status, reply);
}

const cut = (cause?: unknown) =>
  new CutSummaryError(traducir('El resumen se cortó; se está terminando en segundo plano'), {
    cause,
  });

/** The finished lines of a reply, as they arrive. Letters may be split between two blocks of bytes. */
async function* linesOf(response: Response): AsyncGenerator<string> {
  const reader = response.body?.getReader();
  if (!reader) return;
  const decoder = new TextDecoder();
  let rest = '';
  try {
    while (true) {
      const { done, value } = await reader.read().catch((error) => {
        throw cut(error);
      });
      if (done) return;
      const lines = (rest + decoder.decode(value, { stream: true })).split('\n');
      rest = lines.pop() ?? '';
      yield* lines;
    }
  } finally {
    reader.cancel().catch(() => {});
  }
}

type SummaryEvent = {
  pipeline?: SummaryProgress;
  transcription?: unknown;
  final_summary?: unknown;
  choices?: { delta?: { content?: string } }[];
};

/** The summary as far as it is written. */
function summaryText({ onChunk, onProgress, onTranscripcion }: SummaryCallbacks) {
  let raw = '';
  let add = placeholderStripper();
  return {
    clean: () => stripPlaceholderValues(raw),
    take({ pipeline, transcription, final_summary: final, choices }: SummaryEvent) {
      if (pipeline) return onProgress?.(pipeline);
      if (typeof transcription === 'string' && transcription.trim()) {
        return onTranscripcion?.(transcription);
      }
      if (typeof final === 'string') {
        raw = final;
        add = placeholderStripper();
        return onChunk?.('', add(final));
      }
      const delta = choices?.[0]?.delta?.content;
      if (!delta) return;
      raw += delta;
      onChunk?.(delta, add(delta));
    },
  };
}
