import { type CSSProperties, useMemo } from 'react';
import { traducir } from '../../i18n';
import { documentTree } from '../../records/documentTree';
import { normalizarNombre } from '../../records/names';
import { Button } from '../../ui/Button';
import { EstadoVacio } from '../../ui/kit';
import { useDocsActions, useDocsLists, useDocsTabs, useDocsTree } from '../contexts';
import { LOOKS } from '../looks';
import { NodeRename } from './NodeRename';
import styles from './Tree.module.css';

/** The documents of the workspace, each under the one that it lies in. */
export function Tree() {
  const { documents, estado, recargar } = useDocsLists();
  const { openDocumentId } = useDocsTabs();
  const { searchQuery, renamingNodeId } = useDocsTree();
  const { open } = useDocsActions();
  const rows = useMemo(() => {
    const wanted = normalizarNombre(searchQuery);
    const tree = documentTree(
      documents.filter(({ name }) => normalizarNombre(name).includes(wanted)),
    );
    type Row = { id: number; name: string; depth: number };
    const below = (id: number | null, depth: number): Row[] =>
      tree
        .children(id)
        .flatMap((document) => [{ ...document, depth }, ...below(document.id, depth + 1)]);
    return below(null, 0);
  }, [documents, searchQuery]);
  const { Icono } = LOOKS.document;

  if (estado === 'fallo') {
    return (
      <div role="alert" className={styles.failure}>
        <p>{traducir('No pudimos leer los documentos.')}</p>
        <Button size="sm" onClick={recargar}>
          {traducir('Reintentar')}
        </Button>
      </div>
    );
  }
  if (rows.length === 0 && estado !== 'cargando') {
    return <EstadoVacio compact title={traducir('Sin documentos')} />;
  }
  return (
    <ul className={styles.rows}>
      {rows.map(({ id, name, depth }) => (
        <li key={id} style={{ '--depth': depth } as CSSProperties}>
          {id === renamingNodeId ? (
            <NodeRename id={id} name="" />
          ) : (
            <button
              type="button"
              aria-current={id === openDocumentId ? 'page' : undefined}
              onClick={({ detail }) =>
                open({ type: 'document', id, name }, detail > 1 ? 'own' : undefined)
              }
            >
              <Icono size={14} aria-hidden="true" />
              <span>{name || traducir('Sin título')}</span>
            </button>
          )}
        </li>
      ))}
    </ul>
  );
}
