import type { PDFDocumentProxy } from 'pdfjs-dist';
import { memo, useEffect, useRef } from 'react';
import { traducir } from '../../../i18n';
import { useOnceNear } from '../../../ui/useOnceNear';
import styles from './PdfViewer.module.css';

const WIDTH = 88;

interface PdfThumbnailProps {
  pdf: PDFDocumentProxy;
  pageNumber: number;
  /** Of the first page; the others are mostly as high. */
  alto: number;
  /** This page is the current one. */
  activa: boolean;
  onClick: (page: number) => void;
}

/** A page at a small size, drawn once it comes near. */
export const PdfThumbnail = memo(function PdfThumbnail({
  pdf,
  pageNumber,
  alto,
  activa,
  onClick,
}: PdfThumbnailProps) {
  const button = useRef<HTMLButtonElement>(null);
  const canvas = useRef<HTMLCanvasElement>(null);
  const isNear = useOnceNear(button, false, '300px');
  useEffect(() => {
    if (!isNear) return;
    const drawing = draw(pdf, pageNumber, canvas);
    return () => drawing.cancel();
  }, [isNear, pdf, pageNumber]);
  useEffect(() => {
    if (activa) button.current?.scrollIntoView({ block: 'nearest' });
  }, [activa]);
  return (
    <button
      ref={button}
      type="button"
      className={styles.thumbnail}
      aria-label={traducir('Página {{n}}', { n: pageNumber })}
      aria-current={activa ? 'page' : undefined}
      onClick={() => onClick(pageNumber)}
    >
      <span className={styles.sheet} style={{ width: WIDTH, height: alto }}>
        {isNear && <canvas ref={canvas} />}
      </span>
      {pageNumber}
    </button>
  );
});

/** A page that can't be drawn stays a grey box. */
function draw(
  pdf: PDFDocumentProxy,
  pageNumber: number,
  place: { current: HTMLCanvasElement | null },
) {
  let isCancelled = false;
  let task: { cancel: () => void } | null = null;
  const paint = async () => {
    const page = await pdf.getPage(pageNumber);
    const canvas = place.current;
    if (isCancelled || !canvas) return;
    const scale = (WIDTH * devicePixelRatio) / page.getViewport({ scale: 1 }).width;
    const viewport = page.getViewport({ scale });
    canvas.width = viewport.width;
    canvas.height = viewport.height;
    const drawing = page.render({ canvas, viewport });
    task = drawing;
    await drawing.promise;
  };
  paint().catch(() => {});
  return {
    cancel() {
      isCancelled = true;
      task?.cancel();
    },
  };
}

export const heightOf = ({ width, height }: { width: number; height: number }): number =>
  Math.round((height / width) * WIDTH);
