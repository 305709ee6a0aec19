import { Archive, Check, Copy, Download, FileText, Printer } from 'lucide-react';
import { useEffect, useState } from 'react';
import { blocksJsonToHtml } from '../../editor/stored/blocksJsonToHtml';
import { contentToPlainText } from '../../editor/stored/preview';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { downloadBlob } from '../../ui/downloadBlob';
import { type AccionDeMenu, type Ancla, MenuDeOpciones } from '../../ui/kit';
import styles from './ExportMenu.module.css';
import { htmlToMarkdown } from './htmlToMarkdown';
import { printToPdf } from './printToPdf';

export interface ExportMenuProps {
  /** The text, as it is stored or as HTML, or what gives it: it is asked for only when something is chosen. */
  htmlContent?: string | null | (() => string | null | undefined);
  /** The element that shows the text, to be printed as it looks. */
  getContainer?: () => HTMLElement | null | undefined;
  title?: string;
  /** Offers the whole item with what lies in it. */
  onExportZip?: () => void;
}

const COPIED_SHOWN = 1_500;

/** Takes a text out of the application: printed, as a file, or to be pasted elsewhere. */
export function ExportMenu(props: ExportMenuProps) {
  const [ancla, setAncla] = useState<Ancla | null>(null);
  const { isCopied, acciones } = useExportActions(props);
  return (
    <>
      <IconButton
        label={isCopied ? traducir('✓ Copiado') : traducir('Exportar')}
        size="sm"
        className={styles.icon}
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

/** The same as entries for the menu of an item. */
export function useExportActions({
  htmlContent,
  getContainer,
  title = 'documento',
  onExportZip,
}: ExportMenuProps) {
  const [isCopied, setCopied] = useState(false);
  useEffect(() => {
    if (!isCopied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_SHOWN);
    return () => clearTimeout(timer);
  }, [isCopied]);

  const html = () =>
    blocksJsonToHtml(typeof htmlContent === 'function' ? htmlContent() : htmlContent);

  function download() {
    const text = `# ${title}\n\n${htmlToMarkdown(html())}`;
    downloadBlob(new Blob([text], { type: 'text/markdown' }), `${fileNameOf(title)}.md`);
  }
  async function copy() {
    const words = contentToPlainText(html()).replace(/\s+/g, ' ');
    // A browser that refuses leaves everything as it was.
    await navigator.clipboard.writeText(words).then(
      () => setCopied(true),
      () => {},
    );
  }

  const entry = (label: string, Icono: AccionDeMenu['Icono'], run: () => unknown) => ({
    ...{ label, Icono },
    onClick: () => void run(),
  });
  const acciones = [
    entry('PDF', Printer, () => printToPdf(title, html(), getContainer?.())),
    entry('Markdown (.md)', FileText, download),
    isCopied
      ? entry(traducir('✓ Copiado'), Check, copy)
      : entry(traducir('Copiar texto'), Copy, copy),
    onExportZip && entry(traducir('ZIP completo'), Archive, onExportZip),
  ];
  return { isCopied, acciones };
}

function fileNameOf(title: string): string {
  const name = title.replace(/[^a-z0-9áéíóúüñ]+/gi, '_').replace(/^_+|_+$/g, '');
  return name || 'documento';
}
