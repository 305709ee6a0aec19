import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { LoadingScreen } from '../../ui/LoadingScreens';
import { Logo } from '../../ui/Logo';
import { MessagePage } from '../../ui/MessagePage';
import { textoDeError } from '../../ui/textoDeError';
import { useTheme } from '../../ui/theme';
import styles from './PublicDocumentPage.module.css';

interface PublicPageProps<Item extends object> {
  /** Which published thing it is. */
  queryKey: readonly unknown[];
  read: () => Promise<Item | { notFound: true }>;
  children: (item: Item) => ReactNode;
}

/** A page for anybody with its link; says so where that leads nowhere any more. */
export function PublicPage<Item extends object>(props: PublicPageProps<Item>) {
  const { data, error, refetch, isPending } = useQuery({
    queryKey: ['publicado', ...props.queryKey],
    queryFn: props.read,
    // What it shows stands at addresses that run out after an hour.
    refetchInterval: 45 * 60_000,
    staleTime: 5 * 60_000,
  });
  if (isPending) return <LoadingScreen />;
  if (!data) {
    return (
      <MessagePage
        title={traducir('No se pudo cargar')}
        text={textoDeError(error, traducir('Revisá tu conexión y probá de nuevo.'))}
      >
        <Button onClick={() => refetch()}>{traducir('Reintentar')}</Button>
      </MessagePage>
    );
  }
  if ('notFound' in data) {
    return (
      <MessagePage
        title={traducir('Esta página ya no está')}
        text={traducir('Quien la publicó la hizo privada o la borró, o el link está incompleto.')}
      />
    );
  }
  return props.children(data as Item);
}

/** Whose page it is: nothing that people publish can pose as the application. */
export function PublicBar({ children }: { children?: ReactNode }) {
  const { isDark } = useTheme();
  return (
    <header className={styles.bar}>
      <a href="/" aria-label="Quorvanelle">
        <Logo dark={isDark} size="sm" />
      </a>
      {children}
    </header>
  );
}

export function useDocumentTitle(title: string) {
  useEffect(() => {
    const before = document.title;
    document.title = title;
    return () => {
      document.title = before;
    };
  }, [title]);
}
