import type { RefObject } from 'react';
import { type DocumentFields, updateDocumentRequest } from '../../backend/calls/documents';
import { useAuth } from '../../backend/session';
import type { RichTextEditorHandle } from '../../editor';
import { traducir } from '../../i18n';
import type { OpenText } from '../document/useSavedText';

interface Place {
  workspaceId: string;
  documentId: number;
  typed: OpenText;
  editor: RefObject<RichTextEditorHandle | null>;
}

/**
 * Puts an earlier text back, for everybody who has the document open. What they saw there until then becomes
 * a version itself.
 */
export function useRevert({ workspaceId, documentId, typed, editor }: Place) {
  const { getToken } = useAuth();
  const change = (fields: DocumentFields) =>
    updateDocumentRequest(workspaceId, documentId, fields, getToken());
  const keepShown = async () => {
    editor.current?.readTyping();
    const shown = typed.value;
    await change({ keep_version: shown });
    return shown;
  };
  return async (content: string) => {
    const kept = await keepShown();
    const open = editor.current;
    // The person went elsewhere meanwhile: whoever opens the document next has this text brought in.
    if (!open) return void (await change({ content }));
    // The server may have been away, and people have gone on writing.
    open.readTyping();
    const shown = typed.value;
    if (!open.replaceStoredContent(content)) {
      throw new Error(traducir('Esta versión no se puede leer.'));
    }
    typed.type(content, 0);
    if (shown !== kept) await change({ keep_version: shown });
  };
}
