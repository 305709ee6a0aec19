import { useEffect, useRef, useState } from 'react';
import { type GenerationOptions, generateDocumentContent } from '../../backend/calls/writing';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { textoDeFallo } from '../../ui/textoDeError';
import type { TextoAbierto } from './replaceText';
import { replaceText } from './replaceText';
import { wholeTarget } from './target';

/**
 * Has a whole document written out of what lies in it. What arrives is only shown, over the text, which changes
 * once at the end: nobody else sees it half-way, and where it fails everything is as before.
 */
export function useGenerating(text: TextoAbierto, documentName: string) {
  const { workspaceId, documentId, editor, getToken } = text;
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
    const opened = editor();
    if (running.current || !workspaceId || !documentId || !opened) return;
    const target = wholeTarget(opened);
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
      onChunk: (_, answer) => setWritten(answer),
      onDone(answer) {
        const html = answer.trim();
        const handle = editor();
        if (!html || !handle || !replaceText(text, handle, target, html)) return fail();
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
