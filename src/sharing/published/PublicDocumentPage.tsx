import { useMemo } from 'react';
import { useParams, useSearchParams } from 'react-router';
import { getSharedDocument } from '../../backend/calls/documents';
import { fechaCorta, traducir } from '../../i18n';
import { TextoDeLectura } from '../../items/reading';
import type { PublishedItem } from '../../records/publication';
import { ArbolPublicado } from './ArbolPublicado';
import styles from './PublicDocumentPage.module.css';
import { PublicBar, PublicPage, useDocumentTitle } from './PublicPage';
import { withoutTitle } from './withoutTitle';

/** What anybody with the link may read: a document, perhaps with those below it, or a recap. */
export function PublicDocumentPage() {
  const { slug = '' } = useParams();
  const [search] = useSearchParams();
  const id = search.get('doc');
  return (
    <PublicPage queryKey={[slug, id]} read={() => getSharedDocument(slug, null, id)}>
      {(item) => <Publicado slug={slug} item={item} />}
    </PublicPage>
  );
}

function Publicado({ slug, item }: { slug: string; item: PublishedItem }) {
  const { name, documents, signed } = item;
  const title = name || traducir('Sin título');
  useDocumentTitle(title);
  const content = useMemo(() => withoutTitle(item), [item]);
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
      <PublicBar />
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
            content={content}
            isMarkdown={item.is_markdown}
            lectura={lectura}
          />
        </main>
      </div>
    </div>
  );
}
