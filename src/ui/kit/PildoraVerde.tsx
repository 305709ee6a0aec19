import { Check } from 'lucide-react';
import styles from './PildoraVerde.module.css';

/** Something is in place. */
export const PildoraVerde = ({ text }: { text: string }) => (
  <span className={styles.pill}>
    <Check size={13} strokeWidth={2.5} aria-hidden="true" />
    {text}
  </span>
);
