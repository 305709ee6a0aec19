import { Archive, Check, Copy, Download, FileText, Printer } from 'lucide-react';
import { type MouseEvent, useEffect, useState } from 'react';
import { blocksJsonToHtml } from '../../editor/stored/blocksJsonToHtml';
import { contentToPlainText } from '../../editor/stored/preview';
import { traducir } from '../../i18n';
import { getCssZoom } from '../../platform/detect';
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
  /** A small button, or a row of another menu. */
  variant?: 'icon' | 'menuItem';
  /** Called after each choice, so that the menu around it can close. */
  onElegir?: () => void;
}

const COPIED_SHOWN = 1_500;

/** Takes a text out of the application: printed, as a file, or to be pasted elsewhere. */
export function ExportMenu({
  htmlContent,
  getContainer,
  title = 'documento',
  onExportZip,
  variant = 'icon',
  onElegir,
}: ExportMenuProps) {
  const [ancla, setAncla] = useState<Ancla | null>(null);
  const [isCopied, setCopied] = useState(false);
  useEffect(() => {
    if (!isCopied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_SHOWN);
    return () => clearTimeout(timer);
  }, [isCopied]);

  const html = () =>
    blocksJsonToHtml(typeof htmlContent === 'function' ? htmlContent() : htmlContent);
  const open = ({ currentTarget }: MouseEvent) => {
    const trigger = currentTarget.getBoundingClientRect();
    setAncla(variant === 'menuItem' ? beside(trigger) : trigger);
  };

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
    onClick: () => void Promise.resolve(run()).then(onElegir),
  });
  const acciones = [
    entry('PDF', Printer, () => printToPdf(title, html(), getContainer?.())),
    entry('Markdown (.md)', FileText, download),
    isCopied
      ? entry(traducir('✓ Copiado'), Check, copy)
      : entry(traducir('Copiar texto'), Copy, copy),
    onExportZip && entry(traducir('ZIP completo'), Archive, onExportZip),
  ];

  const isOpen = ancla !== null;
  return (
    <>
      {variant === 'icon' ? (
        <IconButton
          label={isCopied ? traducir('✓ Copiado') : traducir('Exportar')}
          size="sm"
          className={styles.icon}
          aria-haspopup="menu"
          aria-expanded={isOpen}
          onClick={open}
        >
          {isCopied ? <Check size={15} /> : <Download size={15} />}
        </IconButton>
      ) : (
        <button
          type="button"
          className={styles.row}
          aria-haspopup="menu"
          aria-expanded={isOpen}
          onClick={open}
        >
          <Download size={14} aria-hidden="true" />
          {traducir('Descargar')}
        </button>
      )}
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

const MENU_WIDTH = 204;

/** Leaves the menu free that the row stands in. */
function beside({ left, right, top }: DOMRect): Ancla {
  const width = MENU_WIDTH * getCssZoom();
  return { x: right + width < window.innerWidth ? right + 4 : left - width, y: top - 4 };
}

function fileNameOf(title: string): string {
  const name = title.replace(/[^a-z0-9áéíóúüñ]+/gi, '_').replace(/^_+|_+$/g, '');
  return name || 'documento';
}
