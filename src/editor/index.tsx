import { Suspense } from 'react';
import { lazyWithReload } from '../ui/lazyWithReload';
import { loadEditor } from './loading';
import { TextPlaceholder } from './TextPlaceholder';
import type { RichTextEditorProps } from './types';

export { EntityAutocomplete } from './entities/EntityAutocomplete';
export { insertName } from './entities/insertName';
export { fetchEditorSoon, preloadEditor, preloadEditorAfter } from './loading';
export { type RefRegistry, setRefRegistry, useRefRegistry } from './schema/refRegistry';
export type { CollabConfig } from './together/types';
export type { RewriteRequest, RichTextEditorHandle, RichTextEditorProps } from './types';

const Editor = lazyWithReload<RichTextEditorProps>(loadEditor);

/** The editor of every rich text. It comes with the first one that is shown. */
export const RichTextEditor = (props: RichTextEditorProps) => (
  <Suspense fallback={<TextPlaceholder />}>
    <Editor {...props} />
  </Suspense>
);
