let arriving: Promise<unknown> = Promise.resolve();

/** What the person waits for now. */
export function comesFirst(load: Promise<unknown>): void {
  arriving = load.catch(() => {});
}

/** For what can wait: on a slow line it would take from what the person waits for. */
export const afterWhatComesFirst = () => arriving;

const OPENS_FOR_MS = 3_000;

let isOpening = false;
const waiting = new Set<() => void>();

/** The page was opened just now: what nobody waits for keeps back for a while. */
export function openPage(): void {
  isOpening = true;
  setTimeout(async () => {
    await arriving;
    isOpening = false;
    for (const tell of waiting) tell();
  }, OPENS_FOR_MS);
}

export const isPageOpen = () => !isOpening;

/** Tells once it is. Returns the function that stops that. */
export function onPageOpen(tell: () => void): () => void {
  waiting.add(tell);
  return () => waiting.delete(tell);
}
