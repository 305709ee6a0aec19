import { useQuery } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import { useParams, useSearchParams } from 'react-router';
import { getSharedDocument } from '../../backend/calls/documents';
import { fechaCorta, traducir } from '../../i18n';
import { TextoDeLectura } from '../../items/reading';
import type { PublishedItem } from '../../records/publication';
import { Button } from '../../ui/Button';
import { LoadingScreen } from '../../ui/LoadingScreens';
import { Logo } from '../../ui/Logo';
import { MessagePage } from '../../ui/MessagePage';
import { textoDeError } from '../../ui/textoDeError';
import { useTheme } from '../../ui/theme';
import { ArbolPublicado } from './ArbolPublicado';
import styles from './PublicDocumentPage.module.css';

/** What anybody with the link may read: a document, perhaps with those below it, or a recap. */
export function PublicDocumentPage() {
  const { slug = '' } = useParams();
  const [search] = useSearchParams();
  const id = search.get('doc');
  const { data, error, refetch, isPending } = useQuery({
    queryKey: ['publicado', slug, id],
    queryFn: () => getSharedDocument(slug, null, id),
    // Its pictures are shown by addresses that run out after an hour.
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
  return <Publicado slug={slug} item={data} />;
}

function Publicado({ slug, item }: { slug: string; item: PublishedItem }) {
  const { isDark } = useTheme();
  const { name, documents, signed } = item;
  const title = name || traducir('Sin título');
  useEffect(() => {
    const before = document.title;
    document.title = title;
    return () => {
      document.title = before;
    };
  }, [title]);
  const lectura = useMemo(
    () => ({
      archivo: (address: string) => signed[address] ?? address,
      documento: (id: string) =>
        documents.some((each) => String(each.id) === id) ? `/share/${slug}?doc=${id}` : null,
    }),
    [documents, signed, slug],
  );
  return (
    <div className={styles.page}>
      <header className={styles.bar}>
        <a href="/" aria-label="Quorvanelle">
          <Logo dark={isDark} size="sm" />
        </a>
      </header>
      <div className={styles.body}>
        {documents.length > 1 && (
          <ArbolPublicado slug={slug} documents={documents} abierto={item.id} />
        )}
        <main className={styles.paper}>
          <h1>{title}</h1>
          <p className={styles.date}>
            {traducir('Actualizado el {{fecha}}', { fecha: fechaCorta(item.updated_at) })}
          </p>
          <TextoDeLectura
            key={item.id}
            content={item.content}
            isMarkdown={item.is_markdown}
            lectura={lectura}
          />
        </main>
      </div>
    </div>
  );
}
