// The viewer reads a global that the library sets, so the library comes first.
import * as pdfjs from 'pdfjs-dist/legacy/build/pdf.mjs';
import workerAddress from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url';
import {
  EventBus,
  LinkTarget,
  PDFLinkService,
  PDFViewer,
} from 'pdfjs-dist/legacy/web/pdf_viewer.mjs';
import 'pdfjs-dist/legacy/web/pdf_viewer.css';
import type { PasswordAsked, PdfTask } from './documentCache';

pdfjs.GlobalWorkerOptions.workerSrc = workerAddress;

const served = (folder: string) => new URL(`pdf/${folder}/`, document.baseURI).href;

/** Read whole: pages that are asked for later would meet an address that has run out. */
export function openPdf(read: () => Promise<Blob>): PdfTask {
  let task: pdfjs.PDFDocumentLoadingTask | null = null;
  let isDestroyed = false;
  let asked: PasswordAsked | null = null;
  let hear: ((asked: PasswordAsked) => void) | null = null;
  const load = async () => {
    const data = await (await read()).arrayBuffer();
    if (isDestroyed) throw new Error('Nobody waits for the document any more');
    task = pdfjs.getDocument({
      data,
      cMapUrl: served('cmaps'),
      standardFontDataUrl: served('fonts'),
      wasmUrl: served('wasm'),
      iccUrl: served('icc'),
      // With those of the device letters overlap.
      useSystemFonts: false,
      isEvalSupported: false,
    });
    task.onPassword = (give: PasswordAsked['give'], reason: number) => {
      asked = { give, isWrong: reason === pdfjs.PasswordResponses.INCORRECT_PASSWORD };
      hear?.(asked);
    };
    return task.promise;
  };
  return {
    promesa: load(),
    onAsked(listener) {
      hear = listener;
      if (asked) listener(asked);
    },
    destroy() {
      isDestroyed = true;
      void task?.destroy().catch(() => {});
    },
  };
}

/** In the renderer's own measure a page is as large as on paper, on a screen with 96 dots per inch. */
export const POINT = 72 / 96;

/** Shows a document's pages in a column. `start` is called once they have their places. */
export function showPages(
  container: HTMLDivElement,
  document: pdfjs.PDFDocumentProxy,
  start: () => void,
) {
  const closing = new AbortController();
  const eventBus = new EventBus();
  const linkService = new PDFLinkService({
    eventBus,
    externalLinkTarget: LinkTarget.BLANK,
    externalLinkRel: 'noopener noreferrer',
  });
  const options = {
    container,
    eventBus,
    linkService,
    removePageBorders: true,
    // What would be typed into a form is stored nowhere.
    annotationMode: pdfjs.AnnotationMode.ENABLE,
    abortSignal: closing.signal,
  };
  const viewer = new PDFViewer(options);
  linkService.setViewer(viewer);
  eventBus.on('pagesinit', start);
  viewer.setDocument(document);
  linkService.setDocument(document);
  return {
    viewer,
    close() {
      linkService.setDocument(null);
      viewer.setDocument(null as unknown as pdfjs.PDFDocumentProxy);
      closing.abort();
    },
  };
}
