import { useId, useMemo } from 'react';
import { DOCUMENTS, useRows } from '../../backend/lists';
import { traducir } from '../../i18n';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { seenThrough, useSeenTrees } from '../seen';
import styles from './Compartir.module.css';

/** Where something lies. */
export type Lugar = Pick<Document, 'workspace_id' | 'parent_document_id'>;

interface VistoPorFueraProps {
  recurso: 'document' | 'meeting';
  lugar: Lugar;
}

/** Who sees something because of the documents that it lies in, which no switch of its own changes. */
export function VistoPorFuera({ recurso, lugar }: VistoPorFueraProps) {
  const { workspace_id: workspaceId, parent_document_id: folder } = lugar;
  const titleId = useId();
  const trees = useSeenTrees(folder === null ? null : workspaceId);
  const { rows: documents } = useRows(DOCUMENTS, trees.length > 0 ? workspaceId : null);
  const path = useMemo(() => documentTree(documents).path(folder), [documents, folder]);
  const through = seenThrough(trees, path, recurso === 'meeting' ? 'recap' : 'document');
  if (through.length === 0) return null;
  return (
    <section className={styles.card} aria-labelledby={titleId}>
      <header className={styles.title}>
        <h3 id={titleId}>{traducir('También lo ven por donde está')}</h3>
      </header>
      <ul className={styles.through}>
        {through.map(({ tree, quienes }) => (
          <li key={tree.id}>
            {traducir('Adentro de «{{nombre}}»', { nombre: tree.name || traducir('Sin título') })}:{' '}
            <b>{quienes.join(', ')}</b>
          </li>
        ))}
      </ul>
    </section>
  );
}
