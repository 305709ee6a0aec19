import { type RefObject, useEffect, useState } from 'react';
import type { RichTextEditorHandle } from '../../editor';
import type { Document } from '../../records/document';
import { filesOf } from './changes';
import { withFileBlocks } from './fileBlocks';

const SETTLED_MS = 400;
const NONE: ReturnType<RichTextEditorHandle['getFileBlocks']> = [];

/** The files of the open document with those that stand in its text, which may be listed nowhere. */
export function useDocFiles(
  document: Document,
  editor: RefObject<RichTextEditorHandle | null>,
  /** The text stands there. */
  isReady: boolean,
) {
  const [blocks, setBlocks] = useState(NONE);
  useEffect(() => {
    const open = editor.current;
    if (!isReady || !open) return;
    let timer: ReturnType<typeof setTimeout>;
    const read = () => setBlocks(open.getFileBlocks());
    const stop = open.onChange(() => {
      clearTimeout(timer);
      timer = setTimeout(read, SETTLED_MS);
    });
    read();
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [editor, isReady]);
  return withFileBlocks(filesOf(document), blocks, document);
}
