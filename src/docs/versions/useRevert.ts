import type { RefObject } from 'react';
import { type DocumentFields, updateDocumentRequest } from '../../backend/calls/documents';
import { useAuth } from '../../backend/session';
import type { RichTextEditorHandle } from '../../editor';
import { traducir } from '../../i18n';
import type { OpenText } from '../document/useSavedText';
import type { SavedVersion } from './savedVersions';

interface Place {
  workspaceId: string;
  documentId: number;
  typed: OpenText;
  editor: RefObject<RichTextEditorHandle | null>;
}

/**
 * Puts an earlier text back, for everybody who has the document open. To be called when the person begins to look at it;
 * what it answers is called once they want it. What they saw there until then becomes a version itself.
 */
export function useRevert({ workspaceId, documentId, typed, editor }: Place) {
  const { getToken } = useAuth();
  const change = (fields: DocumentFields) =>
    updateDocumentRequest(workspaceId, documentId, fields, getToken());
  return ({ content, saved_at: back_to }: SavedVersion) => {
    const seen = editor.current?.document ?? [];
    return async () => {
      editor.current?.readTyping();
      await change({ keep_version: typed.value });
      const open = editor.current;
      // The person went elsewhere meanwhile: whoever opens the document next has this text brought in.
      if (!open) return void (await change({ content, back_to }));
      try {
        open.goBackTo(content, seen);
      } catch (error) {
        console.error('[documents] unreadable version:', error);
        throw new Error(traducir('Esta versión no se puede leer.'));
      }
      await change({ back_to });
    };
  };
}
