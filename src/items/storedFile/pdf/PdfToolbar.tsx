import { ChevronLeft, ChevronRight, PanelLeft, Volume2 } from 'lucide-react';
import type { PDFDocumentProxy } from 'pdfjs-dist';
import { useState } from 'react';
import { traducir } from '../../../i18n';
import { IconButton } from '../../../ui/Button';
import { Spinner } from '../../../ui/Spinner';
import { ReadAloudReader } from '../../readAloud';
import { DownloadButton, type Shown } from '../tools/ViewerTools';
import { ZoomControls } from '../tools/ZoomControls';
import { PageField } from './PageField';
import styles from './PdfViewer.module.css';
import { textOfPdf } from './textOfPdf';
import type { usePdfPages } from './usePdfPages';

interface PdfToolbarProps extends Shown {
  pdf: PDFDocumentProxy | null;
  pages: ReturnType<typeof usePdfPages>;
  hasThumbnails: boolean;
  onToggleThumbnails: () => void;
}

export function PdfToolbar({
  pdf,
  pages,
  hasThumbnails,
  onToggleThumbnails,
  ...shown
}: PdfToolbarProps) {
  const { page, scale, setScale, jump } = pages;
  return (
    <div className={styles.toolbar}>
      <IconButton
        label={hasThumbnails ? traducir('Ocultar miniaturas') : traducir('Mostrar miniaturas')}
        size="sm"
        aria-pressed={hasThumbnails}
        onClick={onToggleThumbnails}
      >
        <PanelLeft size={15} />
      </IconButton>
      <IconButton label={traducir('Página anterior')} size="sm" onClick={() => jump(page - 1)}>
        <ChevronLeft size={15} />
      </IconButton>
      <PageField page={page} count={pdf?.numPages} onJump={jump} />
      <span className={styles.count}>/ {pdf?.numPages ?? '—'}</span>
      <IconButton label={traducir('Página siguiente')} size="sm" onClick={() => jump(page + 1)}>
        <ChevronRight size={15} />
      </IconButton>
      <ReadAloud pdf={pdf} title={shown.file.file_name || 'PDF'} />
      <span className={styles.gap} />
      <ZoomControls zoom={scale} setZoom={setScale} />
      <DownloadButton {...shown} />
    </div>
  );
}

function ReadAloud({ pdf, title }: { pdf: PDFDocumentProxy | null; title: string }) {
  const [isExtracting, setExtracting] = useState(false);
  const [text, setText] = useState<string | null>(null);
  const read = async () => {
    if (!pdf) return;
    setExtracting(true);
    const found = await textOfPdf(pdf).catch((error) => {
      console.error('PDF text extraction failed:', error);
      return '';
    });
    setExtracting(false);
    setText(found);
  };
  return (
    <>
      <IconButton
        label={traducir('Leer en voz alta')}
        size="sm"
        disabled={isExtracting || !pdf}
        onClick={() => void read()}
      >
        {isExtracting ? <Spinner size="xs" /> : <Volume2 size={15} />}
      </IconButton>
      {text !== null && <ReadAloudReader text={text} title={title} onClose={() => setText(null)} />}
    </>
  );
}
