import { type CSSProperties, useMemo, useState } from 'react';
import { traducir } from '../../i18n';
import { documentTree } from '../../records/documentTree';
import { normalizarNombre } from '../../records/names';
import { Button } from '../../ui/Button';
import { EstadoVacio, useSectionSearch } from '../../ui/kit';
import { SearchField } from '../../ui/SearchField';
import { useDocsActions, useDocsLists, useDocsTabs } from '../contexts';
import { LOOKS } from '../looks';
import styles from './DocsSidebar.module.css';

/** The documents of the workspace, each under the one that it lies in. */
export function DocsSidebar() {
  const { documents, estado, recargar } = useDocsLists();
  const { openDocumentId } = useDocsTabs();
  const { open } = useDocsActions();
  const [query, setQuery] = useState('');
  useSectionSearch('docs', setQuery);
  const rows = useMemo(() => {
    const wanted = normalizarNombre(query);
    const tree = documentTree(
      documents.filter(({ name }) => normalizarNombre(name).includes(wanted)),
    );
    const below = (
      id: number | null,
      depth: number,
    ): { id: number; name: string; depth: number }[] =>
      tree
        .children(id)
        .flatMap((document) => [{ ...document, depth }, ...below(document.id, depth + 1)]);
    return below(null, 0);
  }, [documents, query]);
  const { Icono } = LOOKS.document;
  return (
    <>
      <div className={styles.search}>
        <SearchField
          clears
          label={traducir('Buscar documento…')}
          value={query}
          onChange={setQuery}
        />
      </div>
      {estado === 'fallo' && (
        <div role="alert" className={styles.failure}>
          <p>{traducir('No pudimos leer los documentos.')}</p>
          <Button size="sm" onClick={recargar}>
            {traducir('Reintentar')}
          </Button>
        </div>
      )}
      {rows.length === 0 && estado !== 'cargando' && estado !== 'fallo' && (
        <EstadoVacio compact title={traducir('Sin documentos')} />
      )}
      <ul className={styles.rows}>
        {rows.map(({ id, name, depth }) => (
          <li key={id}>
            <button
              type="button"
              aria-current={id === openDocumentId ? 'page' : undefined}
              style={{ '--depth': depth } as CSSProperties}
              onClick={({ detail }) =>
                open({ type: 'document', id, name }, detail > 1 ? 'own' : undefined)
              }
            >
              <Icono size={14} aria-hidden="true" />
              <span>{name || traducir('Sin título')}</span>
            </button>
          </li>
        ))}
      </ul>
    </>
  );
}
