import { traducir } from '../i18n';

const ORDINARY_MS = 60_000;
const LONG_MS = 600_000;

/** Functions whose name begins like this may take ten minutes. */
export const LONG_RUNNING_FUNCTIONS = [
  'transcribe-audio',
  'summarize-meeting',
  'generate-report',
  'send-own-report',
  'process-handwritten',
  'ordenar-atlas',
  'analyze-screenshot',
  'extract-recap-actionables',
  'build-atlas-pages',
  'cluster-themes',
  'generate-document-content',
  'workspace-chat',
  'clickup-sync',
  'jira-sync',
  'calendar-sync',
  'embed',
  'refactor-daily-note',
  'process-sentences',
  'diarize',
  'merge-entities',
  'automerge-knowledge-entities',
  'panel-proyectos',
  'read-notion',
  'generate-entity-wiki',
  'reanalyze-web-clip',
];

export function timeoutForFunction(name = ''): number {
  const isLong =
    name.split('?')[0] === 'me' || LONG_RUNNING_FUNCTIONS.some((start) => name.startsWith(start));
  return isLong ? LONG_MS : ORDINARY_MS;
}

/** Nobody waits for it any more; the server may have done what it was asked for. */
export class LateAnswer extends Error {
  override readonly name = 'LateAnswer';
}

/** Waits for the head of the response only; reading the body may take as long as it needs. */
export async function fetchWithTimeout(
  url: string,
  init: RequestInit,
  name?: string,
): Promise<Response> {
  const limit = timeoutForFunction(name);
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), limit);
  try {
    return await fetch(url, { ...init, signal: abort.signal });
  } catch (error) {
    if (!abort.signal.aborted) throw error;
    const message = traducir(
      'La operación tardó más de {{segundos}}s y se canceló. Probá de nuevo.',
      {
        segundos: Math.round(limit / 1000),
      },
    );
    throw new LateAnswer(message, { cause: error });
  } finally {
    clearTimeout(timer);
  }
}
