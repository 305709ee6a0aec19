import { BookOpenText, ChevronDown, Sparkles } from 'lucide-react';
import { useMemo } from 'react';
import { fechaCorta, traducir } from '../../i18n';
import type { AtlasPage } from '../../records/atlas';
import type { KnowledgeEntity } from '../../records/entity';
import { Button } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { useAtlasActions, useAtlasData, useAtlasHost } from '../contexts';
import { IconBadge } from '../pieces/IconBadge';
import { Article } from './Article';
import { useEntityWiki } from './useEntityWiki';
import styles from './wiki.module.css';
import { wikiAHtml } from './wikiAHtml';

type WikiPage = NonNullable<AtlasPage['page']>;

/** The article about an entity: its summary, and all of it on request. */
export function EntityWikiCard({ entity }: { entity: KnowledgeEntity }) {
  const { canWrite } = useAtlasHost();
  const state = useEntityWiki(entity);
  const { wiki, isRead, insights, wikiOpen, setWikiOpen, wikiLoading, handleGenerateWiki } = state;
  // It has its place while it is read.
  if (!wiki && !wikiLoading && isRead) return null;
  const page = wiki?.page;
  const write = (idle: string, busy: string, variant: 'primary' | 'secondary') =>
    canWrite && (
      <Button
        size="sm"
        variant={variant}
        busy={wikiLoading}
        onClick={() => void handleGenerateWiki()}
      >
        {wikiLoading ? busy : idle}
      </Button>
    );
  if (!wiki || !page?.body_md) {
    // Whoever only reads would see a card with nothing in it.
    if (!canWrite && insights?.centroid_chunks) return null;
    return (
      <section className={styles.card}>
        <header className={styles.head}>
          <IconBadge Icono={BookOpenText} color="#00A2FF" size={26} icono={13} />
          <h3>{traducir('Wiki')}</h3>
          {isRead &&
            Boolean(insights?.centroid_chunks) &&
            write(traducir('Generar wiki'), traducir('Escribiendo…'), 'primary')}
        </header>
        {insights && !insights.centroid_chunks && (
          <p className={styles.summary}>
            {traducir(
              'Todavía no hay material asociado a esta entidad, así que no hay nada que escribir. Aparece en documentos o recaps y la wiki se arma sola.',
            )}
          </p>
        )}
      </section>
    );
  }
  const { length: sources } = page.citations;
  // Without a model there is no summary: then it is all there is to read.
  const isWhole = wikiOpen || !page.summary;
  return (
    <section className={styles.card}>
      <header className={styles.head}>
        <IconBadge Icono={BookOpenText} color="#00A2FF" size={26} icono={13} />
        <div>
          <h3>
            {traducir('Wiki')}
            {page.is_stale && (
              <span className={styles.stale}>{traducir('hay material nuevo')}</span>
            )}
          </h3>
          {page.built_at && (
            <p className={styles.date}>
              {traducir('Actualizada el {{fecha}}', { fecha: fechaCorta(page.built_at) })}
            </p>
          )}
        </div>
        {write(traducir('Regenerar'), traducir('Reescribiendo…'), 'secondary')}
      </header>
      {isWhole ? (
        <WholeArticle page={page} links={wiki.links} />
      ) : (
        <p className={styles.summary}>{page.summary}</p>
      )}
      <footer className={styles.foot}>
        {page.summary && (
          <Button
            size="sm"
            variant="quiet"
            aria-expanded={wikiOpen}
            icon={<ChevronDown size={13} className={classes(wikiOpen && styles.turned)} />}
            onClick={() => setWikiOpen(!wikiOpen)}
          >
            {wikiOpen ? traducir('Ver menos') : traducir('Leer entera')}
          </Button>
        )}
        <span title={traducir('Se escribe sola con lo que aparece de esta entidad.')}>
          <Sparkles size={12} aria-hidden="true" />
          {sources > 0
            ? `${sources} ${sources === 1 ? traducir('fuente') : traducir('fuentes')}`
            : traducir('Se escribe sola')}
        </span>
      </footer>
    </section>
  );
}

function WholeArticle({ page, links }: { page: WikiPage; links: AtlasPage['links'] }) {
  const { entityById } = useAtlasData();
  const { onSelectEntity } = useAtlasActions();
  const open = useOpenCitation();
  const { body_md: text, citations } = page;
  const html = useMemo(() => {
    const names = new Map(links.map(({ name, id }) => [name.toLowerCase(), id]));
    return wikiAHtml(text, names, citations);
  }, [text, links, citations]);
  return (
    <>
      <Article
        html={html}
        onEntity={(id) => {
          const entity = entityById.get(id);
          if (entity) onSelectEntity(entity);
        }}
        onCitation={(n) => {
          const citation = citations.find((one) => Number(one.n) === n);
          if (citation) open(citation);
        }}
      />
      {citations.length > 0 && (
        <section className={styles.sources}>
          <h4>{traducir('Fuentes')}</h4>
          <ol>
            {citations.map((citation) => (
              <li key={citation.n}>
                <button type="button" onClick={() => open(citation)}>
                  <b>{citation.n}</b>
                  {citation.title || untitled(citation)}
                  {citation.date && ` · ${fechaCorta(citation.date)}`}
                </button>
              </li>
            ))}
          </ol>
        </section>
      )}
    </>
  );
}

/** A day has no title of its own. */
const untitled = ({ source_type }: WikiPage['citations'][number]) =>
  source_type === 'daily_note' ? traducir('Nota del día') : traducir('(sin título)');

function useOpenCitation() {
  const { onNavigateToDailyNote, onNavigateToDocument, onNavigateToRecap } = useAtlasHost();
  return ({ source_type, source_id }: WikiPage['citations'][number]) => {
    if (source_type === 'daily_note') onNavigateToDailyNote(String(source_id));
    else if (source_type === 'document') onNavigateToDocument(Number(source_id));
    else onNavigateToRecap(Number(source_id));
  };
}
