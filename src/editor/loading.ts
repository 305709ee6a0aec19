import { comesFirst } from '../platform/firstScreen';
import { fetchSoon } from '../ui/lazyWithReload';
import { whenReachable } from '../ui/whenReachable';

/** The editor of every rich text. Whoever only loads it ahead takes this file, which brings nothing else along. */
export const loadEditor = () => import('./RichTextEditor');

/** Fetches the editor while nobody waits for it, where a text will soon be opened. */
export const fetchEditorSoon = () => fetchSoon(loadEditor);

/** For a section in which a text is about to be opened. */
export function preloadEditor(): void {
  preloadEditorAfter(Promise.resolve());
}

/** The same behind something small that would have to wait for it on a slow line. */
export function preloadEditorAfter(sooner: Promise<unknown>): void {
  // Whoever opens a text hears of the failure.
  comesFirst(sooner.then(() => whenReachable(loadEditor)));
}
