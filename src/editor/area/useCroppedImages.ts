import { useEffect } from 'react';
import { getDocumentFiles } from '../../backend/calls/files';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import type { RichBlock, RichEditor } from '../schema';
import type { RichTextEditorProps } from '../types';

/**
 * An image that was cropped is shown cropped. A shared text learns at its start what was cropped while
 * nobody had it open.
 */
export function useCroppedImages(
  editor: RichEditor,
  { documentId, workspaceId }: Pick<RichTextEditorProps, 'documentId' | 'workspaceId'>,
  isSharedAndReady: boolean,
) {
  const { getToken } = useAuth();
  useWindowEvents({
    'qv:image-cropped': ({ fromUrls, toUrl }) => {
      if (toUrl) showInstead(editor, new Map(fromUrls.map((url) => [url, toUrl])));
    },
  });
  useEffect(() => {
    if (!isSharedAndReady || !documentId || !workspaceId) return;
    let isGone = false;
    getDocumentFiles(Number(documentId), workspaceId, getToken())
      .then((files) => {
        const cropped = files.flatMap(({ file_url: from, cropped_url: to }) =>
          from && to && from !== to ? [[from, to] as const] : [],
        );
        if (!isGone && editor.isEditable) showInstead(editor, new Map(cropped));
      })
      .catch(() => {});
    return () => {
      isGone = true;
    };
  }, [editor, isSharedAndReady, documentId, workspaceId, getToken]);
}

function showInstead(editor: RichEditor, urls: ReadonlyMap<string, string>) {
  if (urls.size === 0) return;
  const swap = (blocks: readonly RichBlock[]) => {
    for (const block of blocks) {
      const url = block.type === 'image' && urls.get(block.props.url);
      if (url) editor.updateBlock(block, { props: { url } });
      swap(block.children);
    }
  };
  swap(editor.document);
}
