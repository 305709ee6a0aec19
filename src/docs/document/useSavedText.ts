import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { saveTypedDocument } from '../../backend/calls/documents';
import { DOCUMENTS, showSaved } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { keepShared, openTypedText, type TypedText } from '../../backend/typedText';
import { scheduleRefRefresh } from '../lists/references';
import { writeCachedText } from './cache';

const QUIET_MS = 800;

export const keyOfText = (id: number) => `document_${id}_content`;

/** The text of an open document, until the server has it. */
export type OpenText = TypedText<string>;

/**
 * Saves what the editor of a document reports, under the document's own key: whoever opens another one
 * has the last words saved all the same. Nothing is drawn anew at a letter.
 */
export function useSavedText(
  workspaceId: string,
  id: number,
  stored: string | undefined,
): OpenText {
  const client = useQueryClient();
  const { getToken } = useAuth();
  // What an earlier page left on this device is in the shared state, which the editor shows.
  const [typed] = useState(() => openTypedText(keyOfText(id), '', keepShared));
  useEffect(() => {
    if (stored === undefined) return;
    typed.confirm(stored);
    // A document that was deleted is back: what couldn't be saved has waited long enough.
    if (typed.state === 'error') void typed.flush();
  }, [typed, stored]);

  const save = useEffectEvent(async (content: string) => {
    await saveTypedDocument(workspaceId, id, { content }, getToken());
    writeCachedText(workspaceId, id, content);
    const updated_at = new Date().toISOString();
    showSaved(client, DOCUMENTS, workspaceId, {
      apply: (documents) =>
        documents.map((document) => (document.id === id ? { ...document, updated_at } : document)),
    });
    scheduleRefRefresh(client, workspaceId);
  });
  useEffect(() => {
    typed.saveWith((content) => save(content), QUIET_MS);
    return typed.subscribe(() => {});
  }, [typed]);
  return typed;
}
