import { useEffect, useState } from 'react';
import type { RichTextEditorHandle } from '../../editor';
import { filesOf } from '../../items/changes';
import type { Document } from '../../records/document';
import { withFileBlocks } from './fileBlocks';

const SETTLED_MS = 400;
const NONE: ReturnType<RichTextEditorHandle['getFileBlocks']> = [];

/** The files of the open document with those that stand in its text, which may be listed nowhere. */
export function useDocFiles(
  document: Document,
  /** Null until the text stands there. */
  editor: RichTextEditorHandle | null,
) {
  const [blocks, setBlocks] = useState(NONE);
  useEffect(() => {
    if (!editor) return;
    let timer: ReturnType<typeof setTimeout>;
    const read = () => setBlocks(editor.getFileBlocks());
    const stop = editor.onChange(() => {
      clearTimeout(timer);
      timer = setTimeout(read, SETTLED_MS);
    });
    read();
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [editor]);
  return withFileBlocks(filesOf(document), blocks, document);
}
