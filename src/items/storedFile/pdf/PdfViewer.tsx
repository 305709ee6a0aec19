import { useEffect, useState } from 'react';
import { traducir } from '../../../i18n';
import { NoSePudoLeer } from '../../../ui/kit';
import { Spinner } from '../../../ui/Spinner';
import type { Shown } from '../tools/ViewerTools';
import { PasswordForm } from './PasswordForm';
import { heightOf, PdfThumbnail } from './PdfThumbnail';
import { PdfToolbar } from './PdfToolbar';
import styles from './PdfViewer.module.css';
import { usePdfDocument } from './usePdfDocument';
import { usePdfPages } from './usePdfPages';

/** Until the first page has been measured. */
const USUAL_HEIGHT = 116;

/** A PDF with its pages in a column, opened where it was left. Another file gets another viewer. */
export function PdfViewer(shown: Shown) {
  const { pdf, error, asked, darClave, reintentar } = usePdfDocument(shown);
  const pages = usePdfPages(pdf, shown.file.file_url);
  const [hasThumbnails, setThumbnails] = useState(true);
  const [height, setHeight] = useState(USUAL_HEIGHT);
  useEffect(() => {
    if (!pdf) return;
    pdf.getPage(1).then(
      (first) => setHeight(heightOf(first.getViewport({ scale: 1 }))),
      () => {},
    );
  }, [pdf]);
  const numbers = Array.from({ length: (hasThumbnails && pdf?.numPages) || 0 }, (_, at) => at + 1);
  return (
    <div className={styles.viewer}>
      <PdfToolbar
        {...shown}
        pdf={pdf}
        pages={pages}
        hasThumbnails={hasThumbnails}
        onToggleThumbnails={() => setThumbnails(!hasThumbnails)}
      />
      <div className={styles.body}>
        {pdf && hasThumbnails && (
          <div className={styles.thumbnails}>
            {numbers.map((pageNumber) => (
              <PdfThumbnail
                key={pageNumber}
                pdf={pdf}
                pageNumber={pageNumber}
                alto={height}
                activa={pageNumber === pages.page}
                onClick={pages.jump}
              />
            ))}
          </div>
        )}
        <div className={styles.pages}>
          {/* The renderer wants exactly these two elements. */}
          <div ref={pages.area} className={styles.scrolled}>
            <div className="pdfViewer" />
          </div>
          {!pdf && (
            <div className={styles.state}>
              {error ? (
                <NoSePudoLeer
                  texto={traducir('Error al cargar el PDF.')}
                  onReintentar={reintentar}
                />
              ) : asked ? (
                <PasswordForm isWrong={asked.isWrong} onGive={darClave} />
              ) : (
                <>
                  <Spinner size="lg" />
                  {traducir('Cargando PDF…')}
                </>
              )}
            </div>
          )}
        </div>
      </div>
    </div>
  );
}
