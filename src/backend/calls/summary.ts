import { traducir } from '../../i18n';
import { placeholderStripper, stripPlaceholderValues } from '../../records/placeholders';
import type { Fields } from '../contract';
import { CutStreamError, streamedCall } from './eventStream';
import type { Token } from './request';

export { stripPlaceholderValues, stripPlaceholderValuesHtml } from '../../records/placeholders';

export type SummaryOptions = {
  length?: Fields<'summarize-meeting'>['length'];
  template?: string;
  customInstructions?: string;
  templateStructure?: string;
};

/** How many parts of a long recap have been read. */
export type SummaryProgress = { hechos: number; total: number };

export type SummaryCallbacks = {
  /** What was added, and the whole text so far. */
  onChunk?(delta: string, text: string): void;
  /** With the name that the recap has now. */
  onDone?(text: string, name?: string): void;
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
  fields: Fields<'summarize-meeting'>,
  token: Token,
  callbacks: SummaryCallbacks,
  signal: AbortSignal,
): Promise<void> {
  const summary = summaryText(callbacks);
  let name: string | undefined;
  try {
    const events = streamedCall<SummaryEvent>('summarize-meeting', fields, token, signal);
    for await (const event of events) {
      if (signal.aborted) return;
      try {
        summary.take(event);
        name = event.name ?? name;
      } catch {
        // One event that can't be shown doesn't end the others.
      }
    }
  } catch (error) {
    if (!(error instanceof CutStreamError)) throw error;
    const words = traducir('El resumen se cortó; se está terminando en segundo plano');
    throw new CutSummaryError(words, { cause: error });
  }
  callbacks.onDone?.(summary.clean(), name);
}

type SummaryEvent = {
  pipeline?: SummaryProgress;
  transcription?: unknown;
  final_summary?: unknown;
  name?: string;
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
