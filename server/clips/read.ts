import { z } from 'zod';
import { htmlATexto } from '../../src/records/html';
import { normalizarNombre } from '../../src/records/names';
import { wholeWords } from '../../src/records/wholeWords';
import { askModelFor, hasModel, type ModelSettings } from '../ai/model';
import { inParts } from '../ai/parts';
import { atOnce } from '../ai/room';
import { markdownWithoutMedia } from '../ai/withoutMedia';
import { entityFinder, type KnownEntity, knownAtlas } from '../atlas/known';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { announceChange } from '../frame';
import { languageOf } from '../recaps/language';
import type { Services } from '../services';
import { fetchPage } from './fetchPage';
import { type ReadPage, readingTime, readPage } from './page';

interface StoredClip {
  id: number;
  workspace_id: string;
  title: string;
  url: string;
  source: string;
  content_html: string | null;
  content_md: string | null;
  selection_md: string | null;
  parent_document_id: number | null;
}

const PATIENCE = 20_000;
/** Beyond this, a name is one of many and not what the page is about. */
const ABOUT = 20_000;

/**
 * Fetches the page of a clip where it has none yet, sums it up and says what it is about. However that goes, the
 * clip counts as read afterwards: whoever looks at it can have it read again.
 */
export async function readClip(services: Services, id: number, signal: AbortSignal): Promise<void> {
  const { db, settings } = services;
  const clip = await db.maybe<StoredClip>(sql`
    select id, workspace_id, title, url, source, content_html, content_md, selection_md,
      parent_document_id
    from web_clips where id = ${id} and deleted_at is null`);
  if (!clip) return;
  try {
    const stored =
      clip.selection_md || clip.content_md || htmlATexto(clip.content_html ?? '').trim();
    const page = clip.url && !stored ? await fetched(services, clip, signal) : null;
    if (page) await storePage(db, clip, page);
    const words = stored || page?.text || '';
    const types = await db.many<{ name: string }>(
      sql`select name from clip_types where workspace_id = ${clip.workspace_id} order by name`,
    );
    const read =
      hasModel(settings) && words.trim()
        ? await byModel(
            settings,
            clip,
            words,
            types.map(({ name }) => name),
            signal,
          )
        : byRules(words, page?.excerpt);
    await storeReading(db, clip, read, words);
  } finally {
    // A server that stops reads it when it is back.
    if (!signal.aborted) {
      await db.run(sql`update web_clips set classified_at = now() where id = ${id}`);
    }
    announceChange(services, clip.workspace_id, 'web_clips', 'UPDATE', [id]);
  }
}

async function fetched(
  { settings }: Services,
  { url }: StoredClip,
  signal: AbortSignal,
): Promise<ReadPage | null> {
  const limits = {
    allowsPrivate: settings.clipsFromOwnNetwork,
    signal: AbortSignal.any([signal, AbortSignal.timeout(PATIENCE)]),
  };
  const page = await fetchPage(url, limits).catch((error) => {
    // Without what may stand there to get in.
    console.error('[clips]', URL.parse(url)?.host, error);
    return null;
  });
  return page && readPage(page.html, page.url);
}

async function storePage(db: Database, { id }: StoredClip, page: ReadPage): Promise<void> {
  const { words, minutes } = readingTime(page.text);
  await db.run(sql`
    update web_clips
    set title = case when title = '' then ${page.title} else title end, author = ${page.author},
      published_at = ${page.publishedAt}, excerpt = ${page.excerpt}, content_html = ${page.html || null},
      word_count = ${words}, reading_minutes = ${minutes},
      updated_at = now()
    where id = ${id}`);
}

interface Reading {
  preview: string;
  summary: string | null;
  points: string[];
  /** What kind of page it is, by the name of a type. */
  type: string | null;
}

const PREVIEW = 300;

/** The page's own beginning. */
function byRules(words: string, excerpt = ''): Reading {
  const paragraphs = words.split('\n').filter((line) => line.split(' ').length > 7);
  const made =
    languageOf(words) === 'es'
      ? '*Sin modelo de lenguaje: así empieza el texto.*'
      : '*Without a language model: this is how the text begins.*';
  return {
    preview: wholeWords(excerpt || paragraphs[0] || words, PREVIEW),
    summary: paragraphs.length > 0 ? [made, ...paragraphs.slice(0, 3)].join('\n\n') : null,
    points: [],
    type: null,
  };
}

const answer = z.object({
  preview: z.string(),
  summary: z.string(),
  points: z.array(z.string()).catch([]),
  type: z.string().trim().max(40).nullable().catch(null),
});

async function byModel(
  settings: ModelSettings,
  { title, url }: StoredClip,
  words: string,
  types: readonly string[],
  signal: AbortSignal,
): Promise<Reading> {
  const read = await askModelFor(settings, answer, {
    task: [
      'Sum up something that somebody saved to read later, in its own language.',
      'Give {"preview": one sentence, "summary": two or three paragraphs in Markdown, "points": up to five key points, "type": what kind of text it is, in one or two words}.',
      types.length > 0 ? 'Take one of the types that there are, if one fits.' : '',
    ].join('\n'),
    material: {
      Title: `${title} ${url}`,
      ...(types.length > 0 ? { 'Types that there are': types.join(', ') } : {}),
      Text: inParts(words, atOnce(settings))[0] ?? '',
    },
    signal,
  });
  return {
    ...read,
    preview: wholeWords(read.preview, PREVIEW),
    summary: markdownWithoutMedia(read.summary),
    points: read.points.map(markdownWithoutMedia),
  };
}

async function storeReading(
  db: Database,
  clip: StoredClip,
  { preview, summary, points, type }: Reading,
  words: string,
): Promise<void> {
  const { id, workspace_id: workspaceId } = clip;
  const find = entityFinder(await knownAtlas(db, workspaceId));
  const about = find(clip.title, words.slice(0, ABOUT));
  const folder = clip.parent_document_id ? null : await folderFor(db, workspaceId, about);
  await db.transaction(async (inside) => {
    const typeId = type ? await typeNamed(inside, workspaceId, type) : null;
    await inside.run(sql`
      update web_clips
      set summary_preview = ${preview}, summary = ${summary}, key_points = ${json(points)},
        clip_type_id = coalesce(${typeId}::bigint, clip_type_id, (
          select clip_type_id from web_clips other
          where other.workspace_id = ${workspaceId} and other.domain = web_clips.domain
            and domain <> '' and clip_type_id is not null
          order by id desc limit 1)),
        suggested_document_id = ${folder}, updated_at = now()
      where id = ${id}`);
    await inside.run(sql`
      insert into web_clip_entities (clip_id, entity_id)
      select ${id}::bigint, entity.id from knowledge_entities entity
      where entity.id = any(${about.map((entity) => entity.id)}::bigint[]) and deleted_at is null
      on conflict do nothing`);
  });
}

async function typeNamed(db: Database, workspaceId: string, name: string): Promise<number> {
  const { id } = await db.one<{ id: number }>(sql`
    insert into clip_types (workspace_id, name) values (${workspaceId}, ${name})
    on conflict (workspace_id, name) do update set name = excluded.name returning id`);
  return id;
}

/** The folder of a project that it is about: the one of its name, else where most of the project lies. */
async function folderFor(
  db: Database,
  workspaceId: string,
  about: readonly KnownEntity[],
): Promise<number | null> {
  const projects = about.filter(({ type }) => type === 'project');
  if (projects.length === 0) return null;
  const tops = await db.many<{ id: number; name: string }>(sql`
    select id, name from documents
    where workspace_id = ${workspaceId} and parent_document_id is null and deleted_at is null
    order by id`);
  const keys = projects.map(({ canonical_name }) => normalizarNombre(canonical_name));
  const named = tops.find(({ name }) => keys.includes(normalizarNombre(name)));
  if (named) return named.id;
  const most = await db.maybe<{ id: number }>(sql`
    select folder.id from (
      select parent_document_id, entity_id from meetings join meeting_entities on meeting_id = id
      union all
      select parent_document_id, entity_id from documents join document_entities on document_id = id
      union all
      select parent_document_id, entity_id from web_clips join web_clip_entities on clip_id = id
    ) as filed join documents folder on folder.id = filed.parent_document_id
    where entity_id = any(${projects.map(({ id }) => id)}::bigint[]) and deleted_at is null
      and workspace_id = ${workspaceId}
    group by folder.id having count(*) > 1 order by count(*) desc, folder.id limit 1`);
  return most?.id ?? null;
}
