/*
 * Fetches the text of an old version of a wiki article on demand and shows it inside the expanded
 * row. Nothing is requested until the button is pressed, which sets isWanted and thereby enables
 * the query. From then on the view follows the query: spinner, then the article, or an error with
 * the same button to try again. The stored text is turned into HTML with the entity names known
 * today, so its links lead to current entities.
 */
import { useQuery } from '@tanstack/react-query';
import { useMemo, useState } from 'react';
import { atlasHistorialCuerpo } from '../../../backend/calls/atlasEntity';
import { useAuth } from '../../../backend/session';
import { traducir } from '../../../i18n';
import { Button } from '../../../ui/Button';
import { Spinner } from '../../../ui/Spinner';
import { useAtlasActions, useAtlasData, useAtlasHost } from '../../contexts';
import { Article } from '../../wiki/Article';
import { wikiAHtml } from '../../wiki/wikiAHtml';
import styles from './history.module.css';

/** The article as it was written then, once somebody asks for it. */
export function VersionArticle({ eventId, onClose }: { eventId: number; onClose: () => void }) {
  const { workspaceId } = useAtlasHost();
  const { getToken } = useAuth();
  const [isWanted, setWanted] = useState(false);
  const { data, isFetching, isError, refetch } = useQuery({
    queryKey: ['atlas version', workspaceId, eventId],
    queryFn: () => atlasHistorialCuerpo(workspaceId, eventId, getToken()),
    // It never changes.
    staleTime: Number.POSITIVE_INFINITY,
    enabled: isWanted,
    retry: false,
    refetchInterval: false,
  });
  if (isFetching) {
    return (
      <p className={styles.loading}>
        <Spinner size="xs" /> {traducir('Cargando…')}
      </p>
    );
  }
  // Undefined means not fetched yet or failed. The first press enables the query; after a failure
  // isWanted is already true, so setting it again would do nothing and refetch is called instead.
  if (data === undefined) {
    return (
      <div>
        {isError && (
          <p className={styles.error} role="alert">
            {traducir('No se pudo abrir esa versión del wiki.')}
          </p>
        )}
        <Button size="sm" onClick={() => (isWanted ? void refetch() : setWanted(true))}>
          {traducir('Ver el artículo de esta versión')}
        </Button>
      </div>
    );
  }
  // Here the request has succeeded, so an empty value means that the version has no text to show.
  if (!data) return <p>{traducir('Esta versión no guardó el texto.')}</p>;
  return <StoredArticle text={data} onClose={onClose} />;
}

function StoredArticle({ text, onClose }: { text: string; onClose: () => void }) {
  const { allEntities, entityById } = useAtlasData();
  const { onSelectEntity } = useAtlasActions();
  const html = useMemo(() => {
    // Names are lowered to serve as keys. If two entities share a name, the later one in
    // allEntities wins, as Map keeps the last value.
    const names = allEntities.map(({ canonical_name, id }) => {
      return [canonical_name.toLowerCase(), Number(id)] as const;
    });
    return wikiAHtml(text, new Map(names));
  }, [text, allEntities]);
  return (
    <div className={styles.version}>
      <Article
        html={html}
        onEntity={(id) => {
          const entity = entityById.get(id);
          // A link to an entity that is no longer in the map does nothing and leaves the modal
          // open.
          if (!entity) return;
          onSelectEntity(entity, 'info');
          onClose();
        }}
      />
    </div>
  );
}
