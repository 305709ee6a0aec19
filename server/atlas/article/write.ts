/*
 * Gathers the material on an entity, has a model or fixed rules make an article of it, and stores
 * the result with its citations, links and history. Material and text are made before the
 * transaction opens, so the row lock in `store` isn't held while a model writes. What `store`
 * writes goes through the one transaction, and so is kept or undone together.
 */
import { isBare } from '../../ai/bareText';
import { hasModel } from '../../ai/model';
import type { Database } from '../../database/database';
import { json, sql } from '../../database/sql';
import { refuse } from '../../refusal';
import type { Services } from '../../services';
import type { EntityRow } from '../entities';
import { type Acting, noteHistory } from '../history';
import { articleByModel } from './byModel';
import { articleByRules } from './byRules';
import { type ArticleMaterial, articleMaterial } from './material';

/** Writes the article about an entity anew, out of what the workspace has said about it. */
export async function writeArticle(
  { db, settings }: Pick<Services, 'db' | 'settings'>,
  acting: Acting,
  entity: EntityRow,
  signal: AbortSignal,
): Promise<void> {
  const material = await articleMaterial(db, acting.workspaceId, entity);
  // Contributions alone are enough to write from, even where there is no source.
  if (material.sources.length + material.contributions.length === 0) {
    refuse(409, 'Todavía no hay nada escrito sobre esta entidad.', 'sin_material');
  }
  const { summary, body } = hasModel(settings)
    ? await articleByModel(settings, material, signal)
    : { summary: '', body: articleByRules(material) };
  // A bare body still passes if it has a summary or cites something: "[3]" is enough. Refusing
  // here, before anything is stored, is what keeps the earlier article.
  if (!body || (!summary && isBare(body) && !/\[\d+\]/.test(body))) {
    refuse(502, 'El modelo de lenguaje no escribió un artículo. Quedó el que había.');
  }
  const article = { summary, body, model: hasModel(settings) ? settings.aiModel : null };
  await db.transaction((inside) => store(inside, acting, material, article));
}

interface Article {
  summary: string;
  body: string;
  /** Null where rules wrote it. */
  model: string | null;
}

async function store(
  db: Database,
  acting: Acting,
  { entity, sources, atlas }: ArticleMaterial,
  { summary, body, model }: Article,
): Promise<void> {
  const { id } = entity;
  // Whoever deletes or merges the entity waits, and so does another one who writes its article.
  const isThere = await db.maybe(sql`
    select id from knowledge_entities where id = ${id} and deleted_at is null for no key update`);
  // The entity may have been deleted while the article was being written; then nothing is stored
  // and no error is raised.
  if (!isThere) return;
  // Has to be read before the upsert below overwrites it, since the history compares against it.
  const before = await db.maybe<{ body_md: string; summary: string }>(
    sql`select body_md, summary from atlas_pages where entity_id = ${id}`,
  );
  // "[7] … [12] … [7]" gives 7 and 12, each once. Three digits, as in "[123]", don't count as a
  // citation.
  const cited = new Set([...body.matchAll(/\[(\d{1,2})\]/g)].map(([, n]) => Number(n)));
  // Keeps the order of the sources, not that of the text. A number that no source has drops out
  // here, though it stays in the body.
  const citations = sources
    .filter(({ n }) => cited.has(n))
    .map(({ sentences: _, summary: __, ...citation }) => citation);
  await db.run(sql`
    insert into atlas_pages (entity_id, body_md, summary, citations)
    values (${id}, ${body}, ${summary}, ${json(citations)})
    on conflict (entity_id) do update set body_md = excluded.body_md, summary = excluded.summary,
      citations = excluded.citations, is_stale = false, built_at = now()`);

  // "[[ Ana ]]" is looked up as "Ana". A name that the atlas doesn't know gives no link.
  const linked = [...body.matchAll(/\[\[([^[\]]+)\]\]/g)].flatMap(
    ([, name = '']) => atlas.of(name.trim())?.id ?? [],
  );
  await db.run(sql`delete from atlas_page_links where from_entity_id = ${id}`);
  // Selecting from the entities, instead of inserting the ids as they come, links an entity once
  // however often the body names it, and leaves out the article's own.
  await db.run(sql`
    insert into atlas_page_links (from_entity_id, to_entity_id)
    select ${id}::bigint, other.id from knowledge_entities other
    where other.id = any(${linked}::bigint[]) and other.id <> ${id}`);

  // The same body again has by now renewed `built_at`, citations and links, but adds no entry to
  // the history, even if the summary differs.
  if (before?.body_md === body) return;
  const detalle = {
    primera: !before,
    resumen: summary,
    resumen_antes: before?.summary ?? '',
    con_cuerpo: true,
    modelo: model,
    citas: citations.length,
  };
  await noteHistory(db, { ...acting, accion: 'wiki', detalle, cuerpo: body }, entity);
}
