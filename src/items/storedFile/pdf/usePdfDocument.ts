import type { PDFDocumentProxy } from 'pdfjs-dist';
import { useEffect, useEffectEvent, useReducer, useState } from 'react';
import { useWindowEvents } from '../../../backend/useWindowEvents';
import type { Shown } from '../tools/ViewerTools';
import { useStoredFiles } from '../useStoredFiles';
import {
  acquirePdfDocument,
  loadedPdf,
  type PasswordAsked,
  releasePdfDocument,
} from './documentCache';
import { openPdf } from './renderer';

interface PdfDocumentState {
  pdf: PDFDocumentProxy | null;
  error: unknown;
  asked?: PasswordAsked;
}

/** The document of a view, from the cache where it is there. */
export function usePdfDocument({ file, workspaceId }: Shown) {
  const key = file.file_url;
  const { read } = useStoredFiles(workspaceId);
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0);
  const [state, setState] = useState<PdfDocumentState>(() => ({
    pdf: loadedPdf(key),
    error: null,
  }));
  const open = useEffectEvent(() => openPdf(() => read(file)));
  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt opens it anew.
  useEffect(() => {
    const entry = acquirePdfDocument(key, open);
    let isCurrent = true;
    const show = (next: PdfDocumentState) => isCurrent && setState(next);
    entry.tarea.onAsked?.((asked) => show({ pdf: null, error: null, asked }));
    entry.promesa.then(
      (pdf) => show({ pdf, error: null }),
      (error: unknown) => show({ pdf: null, error }),
    );
    return () => {
      isCurrent = false;
      releasePdfDocument(entry);
    };
  }, [key, attempt]);
  const reintentar = () => {
    setState({ pdf: null, error: null });
    tryAgain();
  };
  useWindowEvents({ 'qv:servidor-de-vuelta': () => state.error && reintentar() });
  /** Until it says whether the password was right, it is loading. */
  const darClave = (password: string) => {
    setState({ pdf: null, error: null });
    state.asked?.give(password);
  };
  return { ...state, reintentar, darClave };
}
