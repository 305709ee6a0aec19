import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import styles from './FilaConInsignia.module.css';

interface FilaConInsigniaProps {
  insignia: ReactNode;
  titulo: string;
  texto: string;
  /** Said with a tick where it is set up already. */
  hecho?: string | false | undefined;
  /** What can be done about it. */
  children?: ReactNode;
}

/** Something that a person can set up, and whether it is. */
export const FilaConInsignia = (props: FilaConInsigniaProps) => (
  <div className={styles.row}>
    {props.insignia}
    <div className={styles.texts}>
      <h4>{props.titulo}</h4>
      <p>{props.texto}</p>
    </div>
    <div className={styles.actions}>
      {props.hecho && (
        <span className={styles.done}>
          <Check size={14} aria-hidden="true" />
          {props.hecho}
        </span>
      )}
      {props.children}
    </div>
  </div>
);
