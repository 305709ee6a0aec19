import { Link } from 'react-router';
import { traducir } from '../../i18n';
import type { PublishedItem } from '../../records/publication';
import styles from './PublicDocumentPage.module.css';

interface ArbolPublicadoProps {
  slug: string;
  documents: PublishedItem['documents'];
  abierto: number;
}

/** The documents that were published together, as they lie in one another. */
export function ArbolPublicado({ slug, documents, abierto }: ArbolPublicadoProps) {
  const below = (parent: number | null) =>
    documents.filter(({ parent_document_id }) => parent_document_id === parent);
  const branch = (parent: number | null) => {
    const children = below(parent);
    if (children.length === 0) return null;
    return (
      <ul>
        {children.map(({ id, name }) => (
          <li key={id}>
            <Link
              to={parent === null ? `/share/${slug}` : `/share/${slug}?doc=${id}`}
              aria-current={id === abierto ? 'page' : undefined}
            >
              {name || traducir('Sin título')}
            </Link>
            {branch(id)}
          </li>
        ))}
      </ul>
    );
  };
  return (
    <nav className={styles.tree} aria-label={traducir('Documentos')}>
      {branch(null)}
    </nav>
  );
}
