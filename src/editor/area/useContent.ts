import { useEffect, useLayoutEffect, useSyncExternalStore } from 'react';
import type { SharedText } from '../together/types';
import type { TextSync } from './textSync';
import type { EditorParts } from './useEditor';

/** Loads the owner's text and reports changes. A shared text loads itself. */
export function useContent(
  { editor, sync }: EditorParts,
  owner: TextSync['owner'],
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
