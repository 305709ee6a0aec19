import { useEffect, useLayoutEffect, useSyncExternalStore } from 'react';
import type { SharedText } from '../together/types';
import type { RichTextEditorProps } from '../types';
import type { EditorParts } from './useEditor';

/** Loads the owner's text and reports changes. A shared text loads itself. */
export function useContent(
  { editor, sync }: EditorParts,
  owner: Pick<RichTextEditorProps, 'content' | 'onChange' | 'onReady'>,
  shared: SharedText | undefined,
) {
  const { content = '' } = owner;
  useLayoutEffect(() => {
    sync.owner = owner;
  });
  useEffect(
    () => editor.onChange(() => sync.report(shared?.isHearing() ? { remote: true } : undefined)),
    [editor, sync, shared],
  );
  useEffect(() => sync.take(content), [sync, content]);
  useEffect(() => shared?.start(sync), [sync, shared]);
  return useSyncExternalStore(sync.subscribe, sync.getView);
}
