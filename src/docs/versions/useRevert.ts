import type { RefObject } from 'react';
import { updateDocumentRequest } from '../../backend/calls/documents';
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
 * Puts an earlier text back, for everybody who has the document open. What stood there becomes a version
 * itself.
 */
export function useRevert({ workspaceId, documentId, typed, editor }: Place) {
  const { getToken } = useAuth();
  const keepPresent = async () => {
    editor.current?.readTyping();
    await typed.flush();
    const kept = typed.value;
    await updateDocumentRequest(workspaceId, documentId, { keep_version: true }, getToken());
    return kept;
  };
  return async (content: string) => {
    const kept = await keepPresent();
    // The server may have been away, and the person have gone on writing.
    editor.current?.readTyping();
    if (typed.value !== kept) await keepPresent();
    const open = editor.current;
    if (!open) {
      // The person went elsewhere meanwhile: whoever opens the document next has this text brought in.
      await updateDocumentRequest(workspaceId, documentId, { content }, getToken());
      return;
    }
    if (!open.replaceStoredContent(content)) {
      throw new Error(traducir('Esta versión no se puede leer.'));
    }
    typed.type(content, 0);
  };
}
