import { Check, Copy, Download } from 'lucide-react';
import { useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { copyText } from '../../platform/copyText';
import { IconButton } from '../../ui/Button';
import { type AccionDeMenu, type Ancla, MenuDeOpciones, type Vacio } from '../../ui/kit';
import styles from './ExportMenu.module.css';

interface ExportButtonProps {
  acciones: readonly (AccionDeMenu | Vacio)[];
  /** The words were just copied. */
  isCopied: boolean;
}

/** Opens the ways in which something can leave the application. */
export function ExportButton({ acciones, isCopied }: ExportButtonProps) {
  const [ancla, setAncla] = useState<Ancla | null>(null);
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

const COPIED_SHOWN = 1_500;

/** The entry that copies words, which says for a moment that it has. */
export function useCopyAction(words: () => string) {
  const [isCopied, setCopied] = useState(false);
  useEffect(() => {
    if (!isCopied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_SHOWN);
    return () => clearTimeout(timer);
  }, [isCopied]);

  const accion: AccionDeMenu = {
    label: isCopied ? traducir('✓ Copiado') : traducir('Copiar texto'),
    Icono: isCopied ? Check : Copy,
    // A browser that refuses leaves everything as it was.
    onClick: () =>
      void copyText(words()).then(
        () => setCopied(true),
        () => {},
      ),
  };
  return { isCopied, accion };
}
