import { Check, Copy, Download, FileText, Printer } from 'lucide-react';
import { useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { printToPdf } from '../../items/export/printToPdf';
import { isoDay } from '../../records/days';
import type { Report } from '../../records/report';
import { IconButton } from '../../ui/Button';
import { downloadBlob } from '../../ui/downloadBlob';
import { type Ancla, MenuDeOpciones, mostrarError } from '../../ui/kit';
import { digestLabel, periodOf, tipoDeDigest } from './periods';
import { digestToMarkdown, markdownToPlainText } from './texto';

const COPIED_SHOWN = 1500;

interface ExportarDigestProps {
  report: Partial<Report>;
  content: string;
  /** The element that shows the text. */
  getContainer: () => HTMLElement | null;
}

/** Takes a digest out of the application: as words, as a file, or on paper. */
export function ExportarDigest({ report, content, getContainer }: ExportarDigestProps) {
  const [ancla, setAncla] = useState<Ancla | null>(null);
  const [isCopied, setCopied] = useState(false);
  useEffect(() => {
    if (!isCopied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_SHOWN);
    return () => clearTimeout(timer);
  }, [isCopied]);

  const markdown = () => digestToMarkdown(content);
  const periodo = periodOf(tipoDeDigest(report)).label;
  const acciones = [
    {
      label: isCopied ? traducir('✓ Copiado') : traducir('Copiar texto'),
      Icono: isCopied ? Check : Copy,
      onClick: () =>
        void navigator.clipboard.writeText(markdownToPlainText(markdown())).then(
          () => setCopied(true),
          () => mostrarError(traducir('No se pudo copiar.')),
        ),
    },
    {
      label: 'Markdown (.md)',
      Icono: FileText,
      onClick: () =>
        downloadBlob(
          new Blob([markdown()], { type: 'text/markdown' }),
          `${periodo.toLowerCase()}-${report.report_date || isoDay()}.md`,
        ),
    },
    {
      label: 'PDF',
      Icono: Printer,
      onClick: () => void printToPdf(`${periodo} · ${digestLabel(report)}`, '', getContainer()),
    },
  ];
  return (
    <>
      <IconButton
        label={isCopied ? traducir('✓ Copiado') : traducir('Exportar')}
        aria-haspopup="menu"
        aria-expanded={ancla !== null}
        onClick={({ currentTarget }) => setAncla(currentTarget.getBoundingClientRect())}
      >
        {isCopied ? <Check size={15} /> : <Download size={15} />}
      </IconButton>
      <MenuDeOpciones
        forma="lista"
        ancla={ancla}
        etiqueta={traducir('Exportar')}
        acciones={acciones}
        onCerrar={() => setAncla(null)}
      />
    </>
  );
}
