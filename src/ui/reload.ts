import { flushTypedTexts } from '../backend/typedText';
import { traducir } from '../i18n';
import { isRecordingActive, skipLeaveConfirm } from '../platform/recordingGuard';
import { sessionJson, writeSessionJson } from '../platform/storage';
import { isRecord } from '../records/isRecord';

const RELOADS_KEY = 'qv_chunk_reloads';
const WINDOW_MS = 60_000;
const MAX_RELOADS = 2;

/** How the browsers say that a module, or a style sheet it needs, couldn't be loaded. */
const LOAD_FAILURES = [
  /failed to fetch dynamically imported module/i,
  /error loading dynamically imported module/i,
  /importing a module script failed/i,
  /unable to preload css/i,
  /expected a javascript(-or-wasm)? module script/i,
  /is not a valid javascript mime type/i,
];

let reloading = false;

export function isChunkLoadError(error: unknown): boolean {
  const message = String((isRecord(error) && error.message) || error);
  return LOAD_FAILURES.some((failure) => failure.test(message));
}

/** Whether anything answers at all: a file isn't gone because its server restarts. */
export async function serverAnswers(): Promise<boolean> {
  try {
    const { status } = await fetch('/', { method: 'HEAD', cache: 'no-store' });
    return status < 500;
  } catch {
    return false;
  }
}

/** Whether a file that couldn't be loaded isn't there any more. Some browsers don't say which one it was. */
export async function isFileGone(error: unknown): Promise<boolean> {
  const [address] = /(https?:\/)?\/\S+\.(js|css)/.exec(String(error)) ?? [];
  if (!address) return serverAnswers();
  try {
    const { status } = await fetch(address, { method: 'HEAD', cache: 'no-store' });
    return status >= 400 && status < 500;
  } catch {
    return false;
  }
}

/**
 * A page whose file is gone usually means that a new version was published: load the new one. At
 * most twice a minute, never during a recording, and never offline, where the page that still
 * works would give way to the browser's error page.
 */
export function tryChunkReload(): 'recargando' | 'agotada' {
  if (isRecordingActive()) return 'agotada';
  if (reloading) return 'recargando';
  if (!navigator.onLine) return 'agotada';

  const now = Date.now();
  const recent = recentReloads(now);
  if (recent.length >= MAX_RELOADS) return 'agotada';
  // Reloads that can't be counted could go on forever.
  if (!writeSessionJson(RELOADS_KEY, [...recent, now])) return 'agotada';

  reloading = true;
  void hardReload();
  return 'recargando';
}

/** Loads the newest version of the page. Answers false when the person prefers to go on recording. */
export async function hardReload(): Promise<boolean> {
  if (isRecordingActive() && !window.confirm(traducir(RECORDING_QUESTION))) return false;
  skipLeaveConfirm();
  await typedTextSaved();
  await forgetCachedFiles().catch(() => undefined);
  reloadPastTheCache();
  return true;
}

const RECORDING_QUESTION =
  'Hay una grabación en curso. Si actualizás ahora, se corta y el resto de la reunión no se transcribe. ¿Actualizar igual?';

const SAVING_MS = 5_000;

/** Waits for what is being written, but not for a server that doesn't answer. */
function typedTextSaved(): Promise<unknown> {
  const tooLong = new Promise((resolve) => setTimeout(resolve, SAVING_MS));
  return Promise.race([flushTypedTexts(), tooLong]);
}

function recentReloads(now: number): number[] {
  const stored = sessionJson(RELOADS_KEY);
  if (!Array.isArray(stored)) return [];
  return stored.filter((time) => typeof time === 'number' && now - time < WINDOW_MS);
}

async function forgetCachedFiles(): Promise<void> {
  for (const name of await caches.keys()) await caches.delete(name);
  for (const registration of await navigator.serviceWorker.getRegistrations()) {
    await registration.unregister();
  }
}

function reloadPastTheCache(): void {
  // Some browsers take a "bypass the cache" argument that the standard doesn't know; others ignore it.
  const reload: (bypassCache?: boolean) => void = window.location.reload.bind(window.location);
  reload(true);
}
