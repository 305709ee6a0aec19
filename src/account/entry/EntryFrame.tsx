import { type ReactNode, useEffect } from 'react';
import { useAuth } from '../../backend/session';
import { Logo } from '../../ui/Logo';
import { useTheme } from '../../ui/theme';
import styles from './EntryFrame.module.css';
import { useTitleBarColour } from './useTitleBarColour';
import { type Bienvenida, Welcome } from './Welcome';

interface EntryFrameProps {
  bienvenida: Bienvenida;
  /** Offers under the welcome, such as the installers. */
  ofertas?: ReactNode;
  children: ReactNode;
}

/** What every page of account entry looks like: its form, and a welcome beside it. */
export function EntryFrame({ bienvenida, ofertas, children }: EntryFrameProps) {
  const { isDark } = useTheme();
  const { setError } = useAuth();
  useTitleBarColour();
  // What went wrong on one page must not greet the person on the next.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the page is left
  useEffect(() => () => setError(null), []);

  return (
    <div className={styles.page}>
      <div className={styles.titleBar} />
      <main className={styles.form}>
        <div className={styles.column}>
          <Logo size="md" dark={isDark} className={styles.logo} />
          {children}
        </div>
      </main>
      <Welcome {...bienvenida}>{ofertas}</Welcome>
    </div>
  );
}
