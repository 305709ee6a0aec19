import { type RefObject, useEffect, useState } from 'react';
import { useAuth } from '../../backend/session';
import type { RichTextEditorHandle } from '../../editor';
import { FaltasDeOrtografia } from '../../editor/spelling';
import { useDocsHost } from '../contexts';

interface SpellingProps {
  editor: RefObject<RichTextEditorHandle | null>;
  documentId: number;
}

/** Hears of changes by itself, so that no letter draws the document anew. */
export function Spelling({ editor, documentId }: SpellingProps) {
  const { workspaceId } = useDocsHost();
  const { getToken } = useAuth();
  const [cambio, setCambio] = useState(0);
  useEffect(() => editor.current?.onChange(() => setCambio((count) => count + 1)), [editor]);
  return (
    <FaltasDeOrtografia editorRef={editor} {...{ workspaceId, documentId, getToken, cambio }} />
  );
}
