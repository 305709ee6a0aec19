import { createSignal } from './signal';

let arriving: Promise<unknown> = Promise.resolve();

/** What the person waits for now. */
export function comesFirst(load: Promise<unknown>): void {
  arriving = load.catch(() => {});
}

/** For what can wait: on a slow line it would take from what the person waits for. */
export const afterWhatComesFirst = () => arriving;

const OPENS_FOR_MS = 3_000;

let isOpening = false;
const changed = createSignal();

/** The page was opened just now: what nobody waits for keeps back for a while. */
export function openPage(): void {
  isOpening = true;
  setTimeout(async () => {
    await arriving;
    isOpening = false;
    changed.tell();
  }, OPENS_FOR_MS);
}

export const isPageOpen = () => !isOpening;

/** Tells once it is. Returns the function that stops that. */
export const onPageOpen = changed.listen;
