import type { PDFDocumentProxy } from 'pdfjs-dist';
import type { PDFViewer } from 'pdfjs-dist/types/web/pdf_viewer';
import { useCallback, useEffect, useRef, useState } from 'react';
import { pdfViewState } from './documentCache';
import { POINT, showPages } from './renderer';

/** The column of pages, with its place and zoom, which the next view of the document takes up. */
export function usePdfPages(pdf: PDFDocumentProxy | null, key: string) {
  const area = useRef<HTMLDivElement>(null);
  const viewer = useRef<PDFViewer | null>(null);
  const [page, showPage] = useState(() => pdfViewState(key).page);
  const [scale, showScale] = useState(() => pdfViewState(key).scale);

  useEffect(() => {
    const container = area.current;
    if (!container || !pdf) return;
    const kept = { ...pdfViewState(key) };
    const shown = showPages(container, pdf, () => {
      shown.viewer.currentScale = kept.scale * POINT;
      container.scrollTop = kept.scrollTop;
    });
    viewer.current = shown.viewer;

    let frame = 0;
    const findPage = () => {
      frame = 0;
      const now = pageAt(shown.viewer, container.scrollTop);
      pdfViewState(key).page = now;
      showPage(now);
    };
    const onScroll = () => {
      // A section that is hidden has no height, and is nowhere.
      if (container.clientHeight === 0) return;
      pdfViewState(key).scrollTop = container.scrollTop;
      frame ||= requestAnimationFrame(findPage);
    };
    container.addEventListener('scroll', onScroll, { passive: true });
    return () => {
      cancelAnimationFrame(frame);
      container.removeEventListener('scroll', onScroll);
      viewer.current = null;
      shown.close();
    };
  }, [pdf, key]);

  /** To the nearest page that there is. */
  const jump = useCallback(
    (to: number) => {
      const wanted = Math.min(Math.max(1, Math.trunc(to) || 1), pdf?.numPages ?? 1);
      if (!viewer.current) return;
      area.current?.scrollTo({ top: topOf(viewer.current, wanted), behavior: 'smooth' });
    },
    [pdf],
  );

  return {
    area,
    page,
    scale,
    jump,
    setScale(next: number) {
      pdfViewState(key).scale = next;
      showScale(next);
      if (viewer.current) viewer.current.currentScale = next * POINT;
    },
  };
}

const topOf = (viewer: PDFViewer, page: number): number =>
  (viewer.getPageView(page - 1)?.div as HTMLElement | undefined)?.offsetTop ?? 0;

/** The page whose upper edge is nearest to a place; the first of two. */
function pageAt(viewer: PDFViewer, place: number): number {
  let [low, high] = [1, Math.max(1, viewer.pagesCount)];
  while (low < high) {
    const middle = Math.ceil((low + high) / 2);
    if (topOf(viewer, middle) <= place) low = middle;
    else high = middle - 1;
  }
  const isNextNearer =
    low < viewer.pagesCount && topOf(viewer, low + 1) - place < place - topOf(viewer, low);
  return isNextNearer ? low + 1 : low;
}
