import { useEffect, useRef, useState } from 'react';
import { type GenerationOptions, generateDocumentContent } from '../../backend/calls/writing';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { textoDeFallo } from '../../ui/textoDeError';
import { putInPlace } from './target';
import type { TextoAbierto } from './useRewriting';

/**
 * Has a whole document written out of what lies in it. What arrives is only shown, over the text, which changes
 * once at the end: nobody else sees it half-way, and where it fails everything is as before.
 */
export function useGenerating(
  { workspaceId, documentId, editor, getToken }: TextoAbierto,
  documentName: string,
) {
  const [written, setWritten] = useState<string | null>(null);
  const [error, setError] = useState('');
  const running = useRef<AbortController>(undefined);

  // Who opens another document, or leaves, ends it: it would have nowhere to go.
  useEffect(
    () => () => {
      if (!running.current) return;
      running.current.abort();
      running.current = undefined;
      setWritten(null);
      if (documentId) sendWindowEvent('qv:doc-gen-error', { documentId });
    },
    [documentId],
  );

  function start(options: GenerationOptions) {
    if (running.current || !workspaceId || !documentId) return;
    const named = { documentId, documentName: documentName || 'Documento' };
    setError('');
    setWritten('');
    sendWindowEvent('qv:doc-gen-start', named);
    const end = () => {
      running.current = undefined;
      setWritten(null);
    };
    const fail = (error?: Error) => {
      const message = error ? textoDeFallo(error.message) : traducir('Error al generar contenido');
      end();
      setError(message);
      sendWindowEvent('qv:doc-gen-error', { documentId, ...(error && { message }) });
    };
    running.current = generateDocumentContent(workspaceId, documentId, getToken(), options, {
      onChunk: (_, text) => setWritten(withoutFence(text)),
      onDone(text) {
        const html = withoutFence(text);
        const handle = editor();
        if (!html || !handle || !putInPlace(handle, { ids: null }, html)) return fail();
        end();
        sendWindowEvent('qv:doc-gen-done', named);
      },
      onError: fail,
    });
  }

  return {
    /** What is written so far; null while nothing is. */
    written,
    error,
    clearError: () => setError(''),
    start,
  };
}

/** Models like to wrap a text in a block of code. */
const withoutFence = (text: string) =>
  text
    .replace(/^```(?:html)?\r?\n?/i, '')
    .replace(/\r?\n```$/, '')
    .trim();
