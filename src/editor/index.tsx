import { Suspense } from 'react';
import { comesFirst } from '../platform/firstScreen';
import { fetchSoon, lazyWithReload } from '../ui/lazyWithReload';
import { whenReachable } from '../ui/whenReachable';
import { TextPlaceholder } from './TextPlaceholder';
import type { RichTextEditorProps } from './types';

export { EntityAutocomplete } from './entities/EntityAutocomplete';
export { insertName } from './entities/insertName';
export { type RefRegistry, setRefRegistry, useRefRegistry } from './schema/refRegistry';
export type { CollabConfig } from './together/types';
export type { RewriteRequest, RichTextEditorHandle, RichTextEditorProps } from './types';

const load = () => import('./RichTextEditor');
const Editor = lazyWithReload<RichTextEditorProps>(load);

/** Fetches the editor while nobody waits for it, where a text will soon be opened. */
export const fetchEditorSoon = () => fetchSoon(load);

/** For a section in which a text is about to be opened. */
export function preloadEditor(): void {
  preloadEditorAfter(Promise.resolve());
}

/** The same behind something small that would have to wait for it on a slow line. */
export function preloadEditorAfter(sooner: Promise<unknown>): void {
  // Whoever opens a text hears of the failure.
  comesFirst(sooner.then(() => whenReachable(load)));
}

/** The editor of every rich text. It comes with the first one that is shown. */
export const RichTextEditor = (props: RichTextEditorProps) => (
  <Suspense fallback={<TextPlaceholder />}>
    <Editor {...props} />
  </Suspense>
);
