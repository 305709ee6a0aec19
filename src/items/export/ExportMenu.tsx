import { Archive, FileText, Printer } from 'lucide-react';
import { blocksJsonToHtml } from '../../editor/stored/blocksJsonToHtml';
import { contentToPlainText } from '../../editor/stored/preview';
import { traducir } from '../../i18n';
import { withoutName } from '../../records/recapName';
import { downloadBlob } from '../../ui/downloadBlob';
import { type AccionDeMenu, mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import { ExportButton, useCopyAction } from './ExportButton';
import { printToPdf } from './printToPdf';

export interface ExportMenuProps {
  /** The text, as it is stored or as HTML, or what gives it: it is asked for only when something is chosen. */
  htmlContent?: string | null | (() => string | null | undefined);
  /** The element that shows the text, to be printed as it looks. */
  getContainer?: () => HTMLElement | null | undefined;
  title?: string;
  /** A recap is called after a heading of its text: both would say the same. */
  isRecap?: boolean;
  /** Offers the whole item with what lies in it. */
  onExportZip?: () => void;
}

/** Takes a text out of the application: printed, as a file, or to be pasted elsewhere. */
export function ExportMenu(props: ExportMenuProps) {
  return <ExportButton {...useExportActions(props)} />;
}

/** The same as entries for the menu of an item. */
export function useExportActions({
  htmlContent,
  getContainer,
  title = 'documento',
  isRecap = false,
  onExportZip,
}: ExportMenuProps) {
  const content = () => (typeof htmlContent === 'function' ? htmlContent() : htmlContent) ?? '';
  const html = () => blocksJsonToHtml(content());

  async function download() {
    const written = content();
    try {
      // Comes when somebody wants one.
      const { contentAsMarkdown } = await import('../../editor/stored/contentAsMarkdown');
      const markdown = contentAsMarkdown(written);
      const text = `# ${title}\n\n${isRecap ? withoutName(title, markdown) : markdown}`;
      downloadBlob(new Blob([text], { type: 'text/markdown' }), `${fileNameOf(title)}.md`);
    } catch (error) {
      mostrarError(textoDeError(error, traducir('No se pudo exportar el Markdown.')));
    }
  }
  const { isCopied, accion: copy } = useCopyAction(() =>
    contentToPlainText(html()).replace(/\s+/g, ' '),
  );

  const entry = (label: string, Icono: AccionDeMenu['Icono'], run: () => unknown) => ({
    label,
    Icono,
    onClick: () => void run(),
  });
  const acciones = [
    entry('PDF', Printer, () => printToPdf(title, html(), getContainer?.(), isRecap)),
    entry('Markdown (.md)', FileText, download),
    copy,
    onExportZip && entry(traducir('ZIP completo'), Archive, onExportZip),
  ];
  return { isCopied, acciones };
}

function fileNameOf(title: string): string {
  const name = title.replace(/[^a-z0-9áéíóúüñ]+/gi, '_').replace(/^_+|_+$/g, '');
  return name || 'documento';
}
