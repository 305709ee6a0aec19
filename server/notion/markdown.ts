/*
 * Reads a Notion page block by block and turns it into the application's own blocks, from which
 * the Markdown is written. blocksIn fetches the children of an id, goes into what is nested first
 * and hands each block with its contents to asBlocks, which decides by type how they are laid out.
 * Fields of a block that are missing or of another form become empty values.
 */
import { z } from 'zod';
import { blocksAsMarkdown } from '../../src/records/blocksAsMarkdown';
import type { Bloque } from '../../src/records/richContent';
import { askNotion, type Notion } from './ask';

const piece = z.looseObject({
  type: z.string().optional(),
  plain_text: z.string().default(''),
  href: z.string().nullish(),
  annotations: z
    .object({
      bold: z.boolean(),
      italic: z.boolean(),
      strikethrough: z.boolean(),
      code: z.boolean(),
    })
    .partial()
    .default({}),
  mention: z.looseObject({ page: z.object({ id: z.string() }).optional() }).nullish(),
});

/**
 * Anything but a list of well-formed pieces counts as no text; a single odd piece empties the
 * whole list.
 */
const pieces = z.array(piece).catch([]);

/**
 * Loose, because what a block holds lies under a key named after its type, which asBlocks reads as
 * given[type].
 */
const block = z.looseObject({
  id: z.string(),
  type: z.string(),
  has_children: z.boolean().default(false),
});

type NotionBlock = z.infer<typeof block>;

const children = z.object({
  results: z.array(block),
  has_more: z.boolean(),
  next_cursor: z.string().nullish(),
});

/** Gives a picture or file of Notion's own, whose address soon ends, one that lasts. */
export type Keep = (url: string) => Promise<string>;

/** The text of a page. Links to other pages are written "#nref-" and the page's id, without dashes. */
export async function markdownOf(notion: Notion, pageId: string, keep: Keep): Promise<string> {
  return blocksAsMarkdown(await blocksIn(notion, pageId, keep));
}

/** As deep as Notion nests, and no ring. */
const DEEPEST = 12;

/**
 * The page's own blocks are depth 0, so the last level that is fetched is 12. An answer holds at
 * most 100 blocks, and the cursor leads on to the next ones until has_more is false.
 */
async function blocksIn(notion: Notion, id: string, keep: Keep, depth = 0): Promise<Bloque[]> {
  const blocks: Bloque[] = [];
  let cursor: string | null | undefined;
  do {
    const from = cursor ? `&start_cursor=${encodeURIComponent(cursor)}` : '';
    const path = `blocks/${encodeURIComponent(id)}/children?page_size=100${from}`;
    const { results, has_more, next_cursor } = await askNotion(notion, children, path);
    for (const each of results) {
      // What lies in a block is fetched before the block is converted, as a table needs its rows
      // and a list item its children. Child pages and databases aren't entered: asBlocks makes
      // links of them.
      const inside =
        each.has_children && !APART.has(each.type) && depth < DEEPEST
          ? await blocksIn(notion, each.id, keep, depth + 1)
          : [];
      blocks.push(...(await asBlocks(each, inside, keep)));
    }
    cursor = has_more ? next_cursor : null;
  } while (cursor);
  return blocks;
}

/** They are documents of their own. */
const APART = new Set(['child_page', 'child_database']);

const LISTS: Record<string, string> = {
  bulleted_list_item: 'bulletListItem',
  numbered_list_item: 'numberedListItem',
  to_do: 'checkListItem',
  toggle: 'bulletListItem',
};

const FILES = new Set(['image', 'video', 'audio', 'file', 'pdf']);

const about = z
  .looseObject({
    rich_text: pieces,
    caption: pieces,
    checked: z.boolean().catch(false),
    language: z.string().catch(''),
    expression: z.string().catch(''),
    url: z.string().catch(''),
    title: z.string().catch(''),
    page_id: z.string().catch(''),
    database_id: z.string().catch(''),
    name: z.string().catch(''),
    file: z.object({ url: z.string() }).optional().catch(undefined),
    external: z.object({ url: z.string() }).optional().catch(undefined),
    cells: z.array(pieces).catch([]),
  })
  .catch({} as never);

async function asBlocks(given: NotionBlock, inside: Bloque[], keep: Keep): Promise<Bloque[]> {
  const { type } = given;
  const own = about.parse(given[type] ?? {});
  const line = lineOf(own.rich_text);
  const heading = /^heading_(\d)$/.exec(type);
  // What is folded into a heading follows it as siblings, and so it is with quotes; only list
  // items keep theirs as children.
  if (heading)
    return [{ type: 'heading', props: { level: Number(heading[1]) }, content: line }, ...inside];
  if (LISTS[type]) {
    return [
      { type: LISTS[type], props: { checked: own.checked }, content: line, children: inside },
    ];
  }
  if (FILES.has(type)) {
    // Only a file that Notion stores itself goes through keep; an external address stays as it is.
    // With neither, nothing is written.
    const url = own.file ? await keep(own.file.url) : (own.external?.url ?? '');
    const name = textOf(own.caption) || own.name || (type === 'image' ? '' : 'Archivo');
    return url ? [{ type: type === 'image' ? 'image' : 'file', props: { url, name } }] : [];
  }
  switch (type) {
    case 'quote':
    case 'callout':
      return [{ type: 'quote', content: line }, ...inside];
    case 'code':
      return [
        { type: 'codeBlock', props: { language: own.language }, content: textOf(own.rich_text) },
      ];
    case 'equation':
      return [{ type: 'math', props: { code: own.expression } }];
    case 'divider':
      return [{ type: 'divider' }];
    case 'table':
      // The rows are the table_row blocks made one level deeper, of which only the content is
      // taken.
      return [{ type: 'table', content: { rows: inside.map(({ content }) => content) } }];
    case 'table_row':
      return [{ type, content: { cells: own.cells.map((cell) => ({ content: lineOf(cell) })) } }];
    case 'bookmark':
    case 'embed':
    case 'link_preview':
      return own.url ? [linkTo(own.url, textOf(own.caption) || own.url)] : [];
    case 'link_to_page':
      return [linkTo(referenceTo(own.page_id || own.database_id), 'Página')];
    case 'child_page':
    case 'child_database':
      return [linkTo(referenceTo(given.id), own.title || 'Página')];
    default:
      // Columns and blocks that others show as well have nothing but what is in them.
      return [...(line.length > 0 ? [{ type: 'paragraph', content: line }] : []), ...inside];
  }
}

const textOf = (given: z.infer<typeof pieces>) => given.map((each) => each.plain_text).join('');

const linkTo = (href: string, words: string): Bloque => ({
  type: 'paragraph',
  content: [{ type: 'link', href, content: [{ type: 'text', text: words, styles: {} }] }],
});

/**
 * Small letters and no dashes, so that ids from links, mentions and child pages give the same
 * reference for the same page.
 */
const referenceTo = (id: string) => `#nref-${id.replaceAll('-', '').toLowerCase()}`;

function lineOf(given: z.infer<typeof pieces>): object[] {
  return given.map(({ type, plain_text: text, href, annotations, mention }) => {
    if (type === 'equation') return { type: 'inlinemath', props: { code: text } };
    const { bold, italic, strikethrough: strike, code } = annotations;
    const words = { type: 'text', text, styles: { bold, italic, strike, code } };
    // A mentioned page is linked by its id, whatever href says.
    const target = mention?.page ? referenceTo(mention.page.id) : addressOf(href);
    return target ? { type: 'link', href: target, content: [words] } : words;
  });
}

/** Its own pages are linked by their ids, with or without the place and the name before them. */
function addressOf(href: string | null | undefined): string | null {
  if (!href) return null;
  // A UUID loses its dashes first, so that one pattern finds both forms.
  // /Plan-11112222333344445555666677778888?v=1 gives #nref-11112222333344445555666677778888. The
  // id needs a slash or a dash right before it, and an address on another host stays as it is,
  // even with such an id in it.
  const own =
    /^(?:https:\/\/(?:[\w-]+\.)*notion\.(?:so|site|com))?\/(?:[^?#]*[-/])?([0-9a-f]{32})(?:[?#]|$)/i;
  const id = own.exec(
    href.replace(
      /([0-9a-f]{8})-([0-9a-f]{4})-([0-9a-f]{4})-([0-9a-f]{4})-([0-9a-f]{12})/i,
      '$1$2$3$4$5',
    ),
  )?.[1];
  return id ? referenceTo(id) : href;
}
