import { FileText, Printer } from 'lucide-react';
import { traducir } from '../../i18n';
import { ExportButton, useCopyAction } from '../../items/export/ExportButton';
import { printToPdf } from '../../items/export/printToPdf';
import { isoDay } from '../../records/days';
import type { Report } from '../../records/report';
import { downloadBlob } from '../../ui/downloadBlob';
import { digestLabel, nombresDeDigest } from './periods';
import { digestToMarkdown, markdownToPlainText } from './texto';

interface ExportarDigestProps {
  report: Partial<Report>;
  content: string;
  /** The element that shows the text. */
  getContainer: () => HTMLElement | null;
}

/** Takes a digest out of the application: as words, as a file, or on paper. */
export function ExportarDigest({ report, content, getContainer }: ExportarDigestProps) {
  const markdown = digestToMarkdown(content, report.graficos);
  const periodo = nombresDeDigest(report).label || traducir('Reporte');
  const { isCopied, accion: copiar } = useCopyAction(() => markdownToPlainText(markdown));
  const archivo = `${periodo.toLowerCase()}-${report.report_date || isoDay()}.md`;
  const acciones = [
    copiar,
    {
      label: 'Markdown (.md)',
      Icono: FileText,
      onClick: () => downloadBlob(new Blob([markdown], { type: 'text/markdown' }), archivo),
    },
    {
      label: 'PDF',
      Icono: Printer,
      onClick: () => void printToPdf(`${periodo} · ${digestLabel(report)}`, '', getContainer()),
    },
  ];
  return <ExportButton isCopied={isCopied} acciones={acciones} />;
}
