import { z } from 'zod';
import type { Meeting } from '../../src/records/meeting';
import type { PublishedItem } from '../../src/records/publication';
import { publishedArtifact } from '../artifacts/published';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { type Reference, referencesIn } from '../documents/references';
import { publicFunction, topLevel } from '../frame';
import { itemId } from '../input';
import { SHOWN_FILES } from '../limits';
import { refuse } from '../refusal';
import { filesOf } from '../storage/moved';
import { filesShownIn } from '../storage/named';
import { signedAddress } from '../storage/signing';

interface Publication {
  kind: PublishedItem['kind'];
  item_id: number;
  workspace_id: string;
  include_tree: boolean;
}

export const getSharedDocument = publicFunction({
  name: 'get-shared-document',
  method: 'GET',
  input: z.object({
    slug: z.string(),
    // Another document of a published tree.
    id: itemId.optional(),
    /** An artifact has a page of its own, and is found there alone. */
    kind: z.string().default('document'),
  }),
  async run({ db, services, request, input: { slug, id, kind } }) {
    if (kind === 'artifact') {
      return topLevel((await publishedArtifact(services, request, slug)) ?? notFound());
    }
    const published = await db.maybe<Publication>(sql`
      select kind, item_id, workspace_id, include_tree from publications
      where slug = ${slug} and is_public and kind in ('document', 'meeting')`);
    if (!published) return notFound();

    const documents = published.kind === 'document' ? await publishedTree(db, published) : [];
    if (id && !(kind === 'document' && documents.some((document) => document.id === id))) {
      return notFound();
    }
    const item =
      published.kind === 'document'
        ? await db.maybe<Shown>(sql`
            select 'document' as kind, id, name, content, false as is_markdown, updated_at
            from documents where id = ${id ?? published.item_id} and deleted_at is null`)
        : await publishedRecap(db, published.item_id);
    if (!item) return notFound();

    const named = await filesOf(db, published.workspace_id, await addressesIn(db, item));
    const files = await filesShownIn(db, { type: item.kind, id: item.id }, named);
    const signed = files.map((address) => [address, signedAddress(services, request, address)]);
    return topLevel({ ...item, documents, signed: Object.fromEntries(signed) });
  },
});

type Shown = Omit<PublishedItem, 'documents' | 'signed'>;

async function publishedRecap(db: Database, id: number): Promise<Shown | null> {
  const recap = await db.maybe<
    Required<Pick<Meeting, 'id' | 'name' | 'updated_at' | 'notes' | 'summary'>>
  >(sql`
    select id, name, updated_at, notes, summary from meetings where id = ${id} and deleted_at is null`);
  if (!recap) return null;
  const { notes, summary, ...shown } = recap;
  // Only where nobody has written yet: whoever emptied the text has taken the summary away.
  const is_markdown = notes === '' || notes === '[]';
  return { ...shown, kind: 'meeting', content: is_markdown ? summary : notes, is_markdown };
}

/** The addresses of a document were noted when it was saved; looking for them takes long in a long one. */
async function addressesIn(
  db: Database,
  { kind, id, content }: Pick<PublishedItem, 'kind' | 'id' | 'content'>,
): Promise<string[]> {
  const found =
    kind === 'document'
      ? await db.many<Reference>(sql`
          select kind, target from document_references where document_id = ${id} and kind = 'url'
          limit ${SHOWN_FILES}`)
      : referencesIn(content);
  return found.flatMap((each) => (each.kind === 'url' ? each.target : [])).slice(0, SHOWN_FILES);
}

function publishedTree(
  db: Database,
  { item_id: root, include_tree }: Publication,
): Promise<PublishedItem['documents']> {
  return db.many(sql`
    with recursive tree as (
      select id, name, null::bigint as parent_document_id, "order" from documents
      where id = ${root} and deleted_at is null
      union
      select below.id, below.name, below.parent_document_id, below."order"
      from documents below join tree on tree.id = below.parent_document_id
      where ${include_tree} and below.deleted_at is null)
    select id, name, parent_document_id from tree order by "order", id`);
}

function notFound(): never {
  return refuse(404, 'Eso no está publicado.');
}
