import type { PDFDocumentProxy } from 'pdfjs-dist';

/** How many PDFs stay loaded. Those on the screen count, but are never dropped. */
export const PDF_CACHE_MAX = 3;

/** The document waits for its password. */
export interface PasswordAsked {
  /** The last one was. */
  isWrong: boolean;
  give: (password: string) => void;
}

/** A document on its way. */
export interface PdfTask {
  promesa: Promise<PDFDocumentProxy>;
  /** Also tells whoever comes later. */
  onAsked?: (hear: (asked: PasswordAsked) => void) => void;
  destroy: () => void;
}

export interface PdfCacheEntry extends Pick<PdfTask, 'promesa'> {
  tarea: PdfTask;
  /** The document once it is loaded. */
  proxy: PDFDocumentProxy | null;
  /** How many views show it. */
  usos: number;
  /** When it was last taken or given back: a count, since two may fall into one millisecond. */
  tocado: number;
}

/** Where a document was left. */
export interface PdfViewState {
  page: number;
  scale: number;
  scrollTop: number;
}

/** By the stored address of the file, which no new signature changes. */
const entries = new Map<string, PdfCacheEntry>();
const viewStates = new Map<string, PdfViewState>();
let touches = 0;

/** The document, which is opened where it isn't there. Whoever takes an entry gives back that same one. */
export function acquirePdfDocument(key: string, open: () => PdfTask): PdfCacheEntry {
  const entry = entries.get(key) ?? opened(key, open());
  entry.usos += 1;
  entry.tocado = ++touches;
  return entry;
}

function opened(key: string, tarea: PdfTask): PdfCacheEntry {
  const entry: PdfCacheEntry = { tarea, promesa: tarea.promesa, proxy: null, usos: 0, tocado: 0 };
  entries.set(key, entry);
  entry.promesa.then(
    (proxy) => {
      entry.proxy = proxy;
    },
    () => {
      // Whoever opens it later tries again.
      if (entries.get(key) === entry) entries.delete(key);
    },
  );
  return entry;
}

export function releasePdfDocument(entry: PdfCacheEntry): void {
  entry.usos = Math.max(0, entry.usos - 1);
  entry.tocado = ++touches;
  evictPdfDocuments();
}

function evictPdfDocuments(): void {
  const closed = [...entries]
    .filter(([, { usos }]) => usos === 0)
    .sort(([, a], [, b]) => a.tocado - b.tocado);
  for (const [key, { tarea }] of closed.slice(0, Math.max(0, entries.size - PDF_CACHE_MAX))) {
    entries.delete(key);
    viewStates.delete(key);
    tarea.destroy();
  }
}

export function pdfViewState(key: string): PdfViewState {
  const known = viewStates.get(key);
  if (known) return known;
  const fresh = { page: 1, scale: 1, scrollTop: 0 };
  viewStates.set(key, fresh);
  return fresh;
}

/** The document where it is loaded already, so that nobody waits for it. */
export const loadedPdf = (key: string): PDFDocumentProxy | null => entries.get(key)?.proxy ?? null;
