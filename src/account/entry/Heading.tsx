import { Check, Mail } from 'lucide-react';
import type { ReactNode } from 'react';
import { classes } from '../../ui/classes';
import styles from './card.module.css';

interface HeadingProps {
  /** Above a screen that says what has just happened. */
  signo?: 'mail' | 'listo';
  titulo: string;
  linea?: ReactNode;
}

export function Heading({ signo, titulo, linea }: HeadingProps) {
  return (
    <header>
      {signo === 'mail' && (
        <span className={styles.sign}>
          <Mail size={24} aria-hidden="true" />
        </span>
      )}
      {signo === 'listo' && (
        <span className={classes(styles.sign, styles.done)}>
          <Check size={26} aria-hidden="true" />
        </span>
      )}
      <h1 className={styles.title}>{titulo}</h1>
      {linea && <p className={styles.line}>{linea}</p>}
    </header>
  );
}
