import type { ReactNode } from 'react';
import { Logo } from './Logo';
import styles from './MessagePage.module.css';
import { useTheme } from './theme';

interface MessagePageProps {
  title: string;
  text: string;
  /** What the person can do now. */
  children?: ReactNode;
}

export function MessagePage({ title, text, children }: MessagePageProps) {
  const { isDark } = useTheme();
  return (
    <main className={styles.page}>
      <Logo dark={isDark} />
      <h1 className={styles.title}>{title}</h1>
      <p className={styles.text}>{text}</p>
      {children && <div className={styles.actions}>{children}</div>}
    </main>
  );
}
