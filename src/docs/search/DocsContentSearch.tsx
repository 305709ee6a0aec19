import { useQuery } from '@tanstack/react-query';
import { FileText } from 'lucide-react';
import { useState } from 'react';
import { searchWorkspaceContent } from '../../backend/calls/documents';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { HighlightMatch } from '../../ui/HighlightMatch';
import { SEARCHED_FROM, SearchOverlay } from '../../ui/kit';
import { useSettled } from '../../ui/useSettled';
import { useDocsActions, useDocsHost } from '../contexts';
import styles from './DocsContentSearch.module.css';

const QUIET_MS = 300;

/** Finds documents by what their texts say. */
export function DocsContentSearch({ onClose }: { onClose: () => void }) {
  const { workspaceId } = useDocsHost();
  const { open } = useDocsActions();
  const { getToken } = useAuth();
  const [typed, setTyped] = useState('');
  const query = useSettled(typed.trim(), QUIET_MS);
  const { data, isError, isFetching } = useQuery({
    queryKey: ['search of documents', workspaceId, query],
    queryFn: () => searchWorkspaceContent(workspaceId, query, getToken()),
    enabled: query.length >= SEARCHED_FROM,
    gcTime: 0,
    retry: false,
    // What was found stays while more is typed.
    placeholderData: (before) => before,
  });
  const results = data ?? [];
  return (
    <SearchOverlay
      value={typed}
      onChange={setTyped}
      onClose={onClose}
      placeholder={traducir('Buscar en todos los documentos…')}
      loading={isFetching || query !== typed.trim()}
      error={isError && traducir('No se pudo buscar. Probá de nuevo.')}
      emptyMessage={traducir('Sin resultados para "{{q}}"', { q: query })}
      results={results.map(({ id, name, line }) => (
        <button
          key={id}
          type="button"
          className={styles.result}
          onClick={() => {
            onClose();
            open({ type: 'document', id, name });
          }}
        >
          <FileText size={14} aria-hidden="true" />
          <span>
            <strong>{name || traducir('Sin título')}</strong>
            {line && (
              <span className={styles.line}>
                <HighlightMatch text={line} query={query} />
              </span>
            )}
          </span>
        </button>
      ))}
    />
  );
}
