import type { ReactNode } from 'react';
import styles from './card.module.css';

export function Heading({ titulo, linea }: { titulo: string; linea?: ReactNode }) {
  return (
    <header>
      <h1 className={styles.title}>{titulo}</h1>
      {linea && <p className={styles.line}>{linea}</p>}
    </header>
  );
}
