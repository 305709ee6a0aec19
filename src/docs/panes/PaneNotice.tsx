import type { ComponentProps, PropsWithChildren } from 'react';
import { traducir } from '../../i18n';
import { EstadoVacio } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import styles from './PaneNotice.module.css';

/** In the middle of where an item would be shown. */
export const PaneNotice = ({
  children,
  ...props
}: PropsWithChildren<ComponentProps<typeof EstadoVacio>>) => (
  <div className={styles.middle}>
    <div>
      <EstadoVacio {...props} />
      {children}
    </div>
  </div>
);

/** While nobody knows yet what to show there. */
export const PaneReading = () => (
  <div className={styles.middle}>
    <Spinner label={traducir('Cargando…')} />
  </div>
);
