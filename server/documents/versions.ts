import type { DocBackup } from '../../src/records/document';
import { isSameText } from '../../src/records/mergeContents';
import type { Database } from '../database/database';
import { sql } from '../database/sql';

/** A stored text, with who wrote it and when. */
export interface WrittenText {
  content: string;
  saved_at: string;
  saved_by: string | null;
}

const MINUTE = 60_000;
const KEPT = 20;
/** Of these the newest stay in any case. */
const LATEST = KEPT / 2;
/** `get-document` brings the versions along, so very long ones are fewer. */
const MAX_LENGTH = 2_000_000;

/** What takes the place of a stored text. */
export interface NextText {
  content: string;
  by: string | null;
  /** It comes from people who edit together, and so holds what each of them wrote. */
  isShared: boolean;
}

/**
 * Whether a text that is about to be replaced deserves to be kept. One person's typing every ten
 * minutes, that of people who edit together every minute. What another person wrote always: the page
 * that replaces it may never have seen it. So does a text that shrinks to less than half.
 */
export function isWorthKeeping(
  replaced: WrittenText,
  next: NextText,
  newestKept: string | null,
): boolean {
  if (!replaced.content.trim()) return false;
  if (!newestKept || next.content.length < replaced.content.length / 2) return true;
  const isOwn = replaced.saved_by === next.by;
  if (!isOwn && !next.isShared) return true;
  const pause = isOwn ? 10 * MINUTE : MINUTE;
  return Date.parse(replaced.saved_at) - Date.parse(newestKept) >= pause;
}

export async function keepVersion(
  db: Database,
  documentId: number,
  replaced: WrittenText,
  next: NextText,
): Promise<void> {
  const newest = await db.maybe<{ saved_at: string }>(sql`
    select saved_at from document_versions where document_id = ${documentId}
    order by saved_at desc limit 1`);
  if (isWorthKeeping(replaced, next, newest?.saved_at ?? null)) {
    await storeVersion(db, documentId, replaced);
  }
}

/**
 * Keeps a text that an earlier one takes the place of. Whoever looks through several of them, one after the other, pushes
 * none out.
 */
export async function keepReplaced(
  db: Database,
  documentId: number,
  text: Pick<WrittenText, 'content' | 'saved_at'>,
): Promise<void> {
  const latest = await db.many<Pick<DocBackup, 'content'>>(sql`
    select content from document_versions where document_id = ${documentId}
    order by saved_at desc, id desc limit ${LATEST / 2}`);
  const isKnown = latest.some(({ content }) => isSameText(content, text.content));
  if (!isKnown) await storeVersion(db, documentId, text);
}

/** Keeps the text that a document has now, whatever takes its place. */
export async function keepCurrentText(db: Database, documentId: number): Promise<void> {
  const current = await db.maybe<WrittenText>(sql`
    select content, content_saved_at as saved_at, content_saved_by as saved_by
    from documents where id = ${documentId} and trim(content) <> ''`);
  if (current) await keepReplaced(db, documentId, current);
}

export async function storeVersion(
  db: Database,
  documentId: number,
  { content, saved_at }: Pick<WrittenText, 'content' | 'saved_at'>,
): Promise<void> {
  await db.run(sql`
    insert into document_versions (document_id, content, saved_at)
    select ${documentId}, ${content}, ${saved_at}
    where ${content} is distinct from (
      select content from document_versions where document_id = ${documentId}
      order by saved_at desc, id desc limit 1)`);
  // The latest few stay, and of older days one each.
  await db.run(sql`
    delete from document_versions where document_id = ${documentId} and id not in (
      select id from (
        select id, saved_at, row_number() over (order by saved_at desc, id desc) as place,
          row_number() over (partition by saved_at::date order by saved_at desc, id desc) as place_in_day
        from document_versions where document_id = ${documentId}) as placed
      where place <= ${LATEST} or place_in_day = 1
      order by saved_at desc limit ${KEPT})`);
}

/** The kept texts of a document by the name that each is shown under, "v1" being the oldest. */
export async function versionsOf(
  db: Database,
  documentId: number,
  since: string | null = null,
): Promise<Record<string, DocBackup>> {
  const versions = await db.many<DocBackup>(sql`
    select content, saved_at from (
      select id, content, saved_at, sum(length(content)) over (order by saved_at desc, id desc) as so_far
      from document_versions where document_id = ${documentId}) as versions
    where so_far - length(content) < ${MAX_LENGTH} and saved_at >= coalesce(${since}, saved_at)
    order by saved_at, id`);
  return Object.fromEntries(
    inMinutesOfTheirOwn(versions).map((version, index) => [`v${index + 1}`, version]),
  );
}

/** Of several in one minute pages show the last alone, so those before it are said to be a little older. */
function inMinutesOfTheirOwn(versions: readonly DocBackup[]): DocBackup[] {
  let next = Number.POSITIVE_INFINITY;
  return versions
    .toReversed()
    .map((version) => {
      const savedAt = Date.parse(version.saved_at);
      const minute = Math.floor(savedAt / MINUTE) * MINUTE;
      const isAlone = minute < next;
      next = isAlone ? minute : next - MINUTE;
      return isAlone ? version : { ...version, saved_at: new Date(next).toISOString() };
    })
    .toReversed();
}
