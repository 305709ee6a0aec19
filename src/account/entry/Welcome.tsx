import type { ReactNode } from 'react';
import styles from './Welcome.module.css';

export interface Bienvenida {
  titulo: string;
  linea: string;
  puntos: [emoji: string, texto: string][];
}

export function Welcome({
  titulo,
  linea,
  puntos,
  children,
}: Bienvenida & { children?: ReactNode }) {
  return (
    <aside className={styles.welcome}>
      <div>
        <h2 className={styles.headline}>{titulo}</h2>
        <p className={styles.line}>{linea}</p>
      </div>
      <ul className={styles.points}>
        {puntos.map(([emoji, texto]) => (
          <li key={texto}>
            <span className={styles.emoji} aria-hidden="true">
              {emoji}
            </span>
            {texto}
          </li>
        ))}
      </ul>
      {children}
    </aside>
  );
}
