import { ChevronRight } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';
import styles from './SeccionDelPanel.module.css';

interface SeccionDelPanelProps {
  titulo: string;
  /** Shown while it is folded. */
  cuenta: ReactNode;
  plegada?: boolean;
  children: ReactNode;
}

export function SeccionDelPanel({
  titulo,
  cuenta,
  plegada = false,
  children,
}: SeccionDelPanelProps) {
  const [isOpen, setOpen] = useState(!plegada);
  const id = useId();
  return (
    <section className={styles.section}>
      <button
        type="button"
        className={styles.header}
        aria-expanded={isOpen}
        aria-controls={id}
        onClick={() => setOpen(!isOpen)}
      >
        <ChevronRight size={12} aria-hidden="true" />
        {titulo}
        {!isOpen && <small>{cuenta}</small>}
      </button>
      {isOpen && (
        <div id={id} className={styles.body}>
          {children}
        </div>
      )}
    </section>
  );
}
