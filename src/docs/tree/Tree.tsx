import { type CSSProperties, memo, useMemo } from 'react';
import { traducir } from '../../i18n';
import { documentTree } from '../../records/documentTree';
import { normalizarNombre } from '../../records/names';
import { Button } from '../../ui/Button';
import { EstadoVacio } from '../../ui/kit';
import { useDocsActions, useDocsLists, useDocsTabs, useDocsTree } from '../contexts';
import { LOOKS } from '../looks';
import { NodeRename } from './NodeRename';
import styles from './Tree.module.css';

interface Node {
  id: number;
  name: string;
  depth: number;
}

/** The documents of the workspace, each under the one that it lies in. */
export function Tree() {
  const { documents, estado, recargar } = useDocsLists();
  const { openDocumentId } = useDocsTabs();
  const { searchQuery, renamingNodeId } = useDocsTree();
  const rows = useMemo(() => {
    const wanted = normalizarNombre(searchQuery);
    const tree = documentTree(
      documents.filter(({ name }) => normalizarNombre(name).includes(wanted)),
    );
    const below = (id: number | null, depth: number): Node[] =>
      tree
        .children(id)
        .flatMap((document) => [{ ...document, depth }, ...below(document.id, depth + 1)]);
    return below(null, 0);
  }, [documents, searchQuery]);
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
        <Row
          key={id}
          {...{ id, name, depth }}
          isOpen={id === openDocumentId}
          isRenaming={id === renamingNodeId}
        />
      ))}
    </ul>
  );
}

interface RowProps extends Node {
  isOpen: boolean;
  isRenaming: boolean;
}

/** Drawn again only when something of its own changes. */
const Row = memo(({ id, name, depth, isOpen, isRenaming }: RowProps) => {
  const { open } = useDocsActions();
  const { Icono } = LOOKS.document;
  return (
    <li style={{ '--depth': depth } as CSSProperties}>
      {isRenaming ? (
        <NodeRename id={id} name="" />
      ) : (
        <button
          type="button"
          aria-current={isOpen ? 'page' : undefined}
          onClick={({ detail }) =>
            open({ type: 'document', id, name }, detail > 1 ? 'own' : undefined)
          }
        >
          <Icono size={14} aria-hidden="true" />
          <span>{name || traducir('Sin título')}</span>
        </button>
      )}
    </li>
  );
});
