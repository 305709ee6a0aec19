import type { ReactNode } from 'react';
import { traducir } from '../i18n';
import { Spinner } from '../ui/Spinner';
import styles from './Grupo.module.css';

/** Rows that belong together. */
export const CajaDeGrupo = ({ children }: { children: ReactNode }) => (
  <div className={styles.box}>{children}</div>
);

export const FilaDeGrupo = ({
  atenuada,
  children,
}: {
  atenuada?: boolean;
  children: ReactNode;
}) => (
  <div className={styles.row} data-dimmed={atenuada || undefined}>
    {children}
  </div>
);

export const FilaCargando = () => (
  <div role="status" className={styles.loading}>
    <Spinner size="sm" />
    {traducir('Cargando…')}
  </div>
);
