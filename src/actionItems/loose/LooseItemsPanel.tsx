import { X } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { CabeceraDeGrupo } from '../../ui/kit';
import { useOverlay } from '../../ui/overlays';
import { isTextEntry } from '../../ui/textEntry';
import { type LooseEntry, looseItemKey } from './entries';
import {
  type ArrastreDeSueltos,
  LooseItemDragWrapper,
  type Posicion,
} from './LooseItemDragWrapper';
import styles from './LooseItemsPanel.module.css';

interface LooseItemsPanelProps {
  bandeja: readonly LooseEntry[];
  arrastre: ArrastreDeSueltos | null;
  onMover: (dragged: LooseEntry, target: LooseEntry, position: Posicion) => void;
  onCerrar: () => void;
  renderItem: (entry: LooseEntry, index: number) => ReactNode;
  /** Entries are dragged to their place, instead of choosing it in their row. */
  conArrastre?: boolean;
}

/** What has no project or watchlist yet, beside the board where it belongs. */
export function LooseItemsPanel({
  bandeja,
  arrastre,
  onMover,
  onCerrar,
  renderItem,
  conArrastre = true,
}: LooseItemsPanelProps) {
  const panel = useRef<HTMLElement>(null);
  const [wasLeft, setLeft] = useState(false);
  useOverlay({
    inside: panel,
    // The board behind it is in use all the time: a press there closes nothing.
    press: panel,
    closesOnEscape: () => !isTextEntry(document.activeElement),
    onClose: onCerrar,
  });

  const groups = [
    {
      titulo: traducir('Tareas'),
      entries: bandeja.filter(({ tipo }) => tipo === 'tarea'),
    },
    {
      titulo: traducir('De reuniones · por confirmar'),
      colorTitulo: 'var(--purple-text)',
      entries: bandeja.filter(({ tipo }) => tipo !== 'tarea'),
    },
  ];
  // Until then an entry may be on its way to another place in the panel.
  const isAside = wasLeft && Boolean(arrastre?.item);
  return (
    <aside
      ref={panel}
      className={styles.panel}
      aria-label={traducir('Suelto')}
      aria-hidden={isAside || undefined}
      data-aside={isAside || undefined}
      onDragStartCapture={() => setLeft(false)}
      onDragLeave={({ currentTarget, relatedTarget }) => {
        if (!currentTarget.contains(relatedTarget as Node | null)) setLeft(true);
      }}
    >
      <header>
        <h2>{traducir('Suelto')}</h2>
        <span>{bandeja.length}</span>
        <IconButton size="sm" label={traducir('Cerrar')} onClick={onCerrar}>
          <X size={15} />
        </IconButton>
      </header>
      {/* Whoever only reads gives none of them a place. */}
      {(arrastre || !conArrastre) && (
        <p className={styles.hint} data-look={conArrastre ? 'note' : undefined}>
          {conArrastre
            ? traducir(
                'Arrastrá cada una a la izquierda y soltala sobre la watchlist o el proyecto donde va. El panel se corre mientras arrastrás.',
              )
            : traducir('Elegí el destino en su fila.')}
        </p>
      )}
      <div className={styles.entries}>
        {groups.map(
          ({ entries, ...header }) =>
            entries.length > 0 && (
              <section key={header.titulo} aria-label={header.titulo}>
                <CabeceraDeGrupo {...header} n={entries.length} />
                {entries.map((entry, index) => (
                  <LooseItemDragWrapper
                    key={looseItemKey(entry)}
                    x={entry}
                    arrastre={arrastre}
                    onMover={onMover}
                  >
                    {renderItem(entry, index)}
                  </LooseItemDragWrapper>
                ))}
              </section>
            ),
        )}
        {bandeja.length === 0 && (
          <p className={styles.empty}>{traducir('Nada suelto: todo tiene dónde ir.')}</p>
        )}
      </div>
    </aside>
  );
}
