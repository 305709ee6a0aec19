import type { Aporte, AtlasPage } from '../../../src/records/atlas';
import type { Meeting } from '../../../src/records/meeting';
import { sharing } from '../../ai/room';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';
import { readTexts } from '../../longTexts/read';
import { languageOf } from '../../recaps/language';
import { summariesOf } from '../../recaps/summaries';
import type { EntityRow } from '../entities';
import { type KnownAtlas, knownAtlas } from '../known';
import { isTaskOf, latestNaming, type Mentions, mentionsOf } from '../mentions';
import { contributionsTo } from './contributions';
import type { Written } from './sentences';

type Citation = NonNullable<AtlasPage['page']>['citations'][number];

/** Something that tells of the entity, with the sentences that name it. */
export interface Source extends Citation {
  date: string;
  title: string;
  sentences: string[];
  /** Of a recap: a client's name falls once in a talk that is all about them. For a model, rules would repeat it. */
  summary?: string | undefined;
}

export interface ArticleMaterial {
  entity: EntityRow;
  /** The latest first. */
  sources: Source[];
  /** What was decided about it, and the source that tells of it. */
  decisions: { title: string; date: string; n: number | undefined }[];
  /** What was told of it on purpose. */
  contributions: Aporte[];
  /** What a person has to do. */
  tasks: string[];
  /** Whom and what it appears with. */
  company: string[];
  atlas: KnownAtlas;
  written: 'es' | 'en';
}

/** How many of each kind are read, the latest ones. */
const MOST = { recaps: 30, documents: 20, notes: 30 };

export async function articleMaterial(
  db: Database,
  workspaceId: string,
  entity: EntityRow,
): Promise<ArticleMaterial> {
  const mentions = await mentionsOf(db, workspaceId, [entity.canonical_name, ...entity.aliases]);
  const found = [
    ...(await recapsOn(db, entity)),
    ...(await documentsOn(db, entity, mentions)),
    ...(await notesOn(db, workspaceId, mentions)),
  ].sort((a, b) => b.date.localeCompare(a.date));
  const written = found.map(({ date, content, isFiled, recap }) => ({
    date,
    content,
    ...(isFiled && { isFiled }),
    ...(recap && { recap }),
  }));
  const texts = written.flatMap(({ content, recap }) => [content, recap?.transcription ?? '']);
  const read = await readTexts(
    'sentences',
    { names: mentions.names, written },
    { db, workspaceId, texts },
  );
  const sources = found
    .map(({ source_type, source_id, title, date, summary, isFiled }, index) => {
      const sentences = read[index] ?? [];
      // What is found by its letters alone may say nothing.
      const tells = source_type === 'meeting' || isFiled || sentences.length > 0;
      return { tells, source: { source_type, source_id, title, date, summary, sentences } };
    })
    .filter(({ tells }) => tells)
    .map(({ source }, index) => ({ ...source, n: index + 1 }));
  const decisions = await db.many<{ title: string; date: string; meeting_id: number | null }>(sql`
    select title, date, meeting_id from definitions
    join definition_entities on definition_id = id
    where entity_id = ${entity.id} order by date desc, id desc limit 30`);
  const contributions = await contributionsTo(db, entity.id);
  const text = [
    ...sources.flatMap(({ sentences }) => sentences),
    ...contributions.map(({ texto }) => texto),
  ].join(' ');
  return {
    entity,
    sources,
    decisions: decisions.map(({ title, date, meeting_id }) => ({
      title,
      date,
      n: sources.find((source) =>
        meeting_id === null
          ? source.source_type === 'daily_note' && source.source_id === date
          : source.source_type === 'meeting' && source.source_id === meeting_id,
      )?.n,
    })),
    contributions,
    tasks: entity.type === 'person' ? await tasksOf(db, workspaceId, entity) : [],
    company: await companyOf(db, entity.id),
    atlas: await knownAtlas(db, workspaceId),
    written: languageOf(text),
  };
}

/** How many things there are to write an article from: whoever is offered one gets it. */
export async function countMaterial(
  db: Database,
  workspaceId: string,
  { id, canonical_name, aliases }: EntityRow,
): Promise<number> {
  const mentions = await mentionsOf(db, workspaceId, [canonical_name, ...aliases]);
  const { isAmongWords, isIn } = mentions;
  const { count } = await db.one<{ count: number }>(sql`
    select (select count(*) from entity_appearances
        where entity_id = ${id} and kind in ('recap', 'documento'))
      + (select count(*) from (
        ${latestNaming(mentions)}
        except select document_id from document_entities where entity_id = ${id}) as naming)
      + (select count(*) from daily_notes where ${isAmongWords(sql`words`)} and ${isIn(sql`content`)})
      + (select count(*) from atlas_contributions where entity_id = ${id} and retired_at is null)
      as count`);
  return count;
}

type Found = Omit<Source, 'n' | 'sentences'> & Written;

async function recapsOn(db: Database, entity: EntityRow): Promise<Found[]> {
  const recaps = await db.many<
    Pick<
      Meeting,
      'id' | 'name' | 'transcription' | 'transcription_diarized' | 'duration_minutes'
    > & { day: string; user_notes: string | null; is_only: boolean }
  >(sql`
    select id, name, (date at time zone coalesce(
        (select timezone from profiles where user_id = created_by), 'UTC'))::date as day, transcription, transcription_diarized, duration_minutes,
      user_notes, ${entity.type} = 'project' and not exists (
        select 1 from meeting_entities other join knowledge_entities on id = other.entity_id
        where other.meeting_id = meetings.id and id <> ${entity.id} and type = 'project') as is_only
    from meetings join meeting_entities on meeting_id = id
    where entity_id = ${entity.id} and deleted_at is null
    order by date desc limit ${MOST.recaps}`);
  const summaries = await summariesOf(db, recaps);
  return recaps.map(({ id, name, day, user_notes, ...recap }) => ({
    source_type: 'meeting',
    source_id: Number(id),
    title: name ?? '',
    date: day,
    content: user_notes ?? '',
    summary: summaries.get(id),
    recap,
  }));
}

async function tasksOf(db: Database, workspaceId: string, entity: EntityRow): Promise<string[]> {
  const tasks = await db.many<{ title: string; due_date: string | null }>(sql`
    select title, due_date from tasks
    where ${await isTaskOf(db, workspaceId, entity)} and status in ('pending', 'wip') and not backlog
    order by due_date nulls last, id desc limit 30`);
  return tasks.map(({ title, due_date }) => [title, due_date].filter(Boolean).join(' → '));
}

async function documentsOn(db: Database, { id }: EntityRow, mentions: Mentions): Promise<Found[]> {
  const documents = await db.many<{
    id: number;
    name: string;
    day: string;
    content: string;
    is_filed: boolean;
  }>(sql`
    with filed as (select document_id from document_entities where entity_id = ${id})
    select id, name, updated_at::date as day, content, id in (select * from filed) as is_filed
    from documents
    where deleted_at is null and (id in (select * from filed) or id in (${latestNaming(mentions)}))
    order by is_filed desc, updated_at desc limit ${MOST.documents}`);
  return documents.map(({ id, name, day, content, is_filed: isFiled }) => ({
    source_type: 'document',
    source_id: id,
    title: name,
    date: day,
    content: content ?? '',
    isFiled,
  }));
}

async function notesOn(db: Database, workspaceId: string, mentions: Mentions): Promise<Found[]> {
  const notes = await db.many<{ date: string; content: string }>(sql`
    select date, content from daily_notes
    where workspace_id = ${workspaceId} and ${mentions.isIn(sql`content`)}
    order by date desc limit ${MOST.notes}`);
  return notes.map(({ date, content }) => ({
    source_type: 'daily_note',
    source_id: date,
    title: '',
    date,
    content,
  }));
}

async function companyOf(db: Database, id: number): Promise<string[]> {
  const company = await db.many<{ name: string }>(sql`
    with together as materialized (
      select array_agg(entity_id) as entities from entity_appearances
      where workspace_id = (select workspace_id from knowledge_entities where id = ${id})
      group by kind, item_id having bool_or(entity_id = ${id}))
    select canonical_name as name
    from together, unnest(entities) as entity_id
    join knowledge_entities other on other.id = entity_id
    where other.id <> ${id} and deleted_at is null and confianza = 'confirmada'
    group by other.id having count(*) > 1 order by count(*) desc, other.id limit 12`);
  return company.map(({ name }) => name);
}

/** What small models read whole. */
const MOST_LETTERS = 20_000;

/** The sources for a model to read, each with a fair share of what it can take. */
export const sourcesText = (sources: readonly Source[]): string[] =>
  sharing(
    sources.map(({ n, date, title, summary, sentences }) =>
      [`[${n}] ${date} ${title}`, ...(summary ? [summary] : []), ...sentences].join('\n'),
    ),
    MOST_LETTERS,
  );
