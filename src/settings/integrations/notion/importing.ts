/*
 * Turns the pages shared from Notion into documents of a workspace. importarDeNotion lists the
 * pages, has ordenarPaginas put parents first, then reads, converts and creates them one by one
 * while it notes which document came of which page. Only after that does vincular go back to the
 * documents that hold links between pages, since a link may point to a page made later. Failures
 * are caught page by page and counted; finding no pages at all ends the import with an error.
 */
import {
  createDocumentRequest,
  getDocument,
  updateDocumentRequest,
} from '../../../backend/calls/documents';
import { getNotionPageMarkdown, listNotionPages } from '../../../backend/calls/notion';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { markdownToBlocksJSON } from '../../../items/making/markdownToBlocks';
import type { NotionPage } from '../../../records/notion';

export interface Progreso {
  /**
   * Pages dealt with before the current one, whether imported, skipped or failed: the first page
   * of ten is reported as 0 of 10.
   */
  done: number;
  total: number;
  /** The page that it is at. */
  current: string;
}

/**
 * Each listed page raises exactly one of these counts, so together they make up the total.
 */
export interface Resultado {
  imported: number;
  failed: number;
  skipped: number;
}

interface Importacion {
  workspaceId: string;
  /**
   * Opens the pages at Notion. It is a different token from the one that getToken gives, and the
   * calls to Notion take both.
   */
  notionToken: string;
  /**
   * Asked again for every request instead of once at the start, so a long import goes on with
   * whatever token is current.
   */
  getToken: () => string | null;
  onProgress: (progress: Progreso) => void;
}

/**
 * Brings ids to one form, so that 'AB-12' and 'ab12' meet under the same key. The map of documents
 * is filled and read with it, and conVinculos relies on its lower case without dashes.
 */
const normalizada = (id: string) => id.replaceAll('-', '').toLowerCase();

/** Every page after the one that it lies in, else as they were listed. */
export function ordenarPaginas(pages: readonly NotionPage[]): NotionPage[] {
  const byId = new Map(pages.map((page) => [page.notion_id, page]));
  const placed = new Set<NotionPage>();
  // Places the parent first, and through it the parent's own parent, before the page itself. The
  // pages in below are those still waiting for this one.
  function place(page: NotionPage, below: readonly NotionPage[] = []) {
    // The first test keeps a page from coming twice. The second ends a circle: with x in y and y
    // in x, placing x calls y, y calls x again, that call returns, and the order becomes y, x.
    if (placed.has(page) || below.includes(page)) return;
    const parent = byId.get(page.parent_notion_id ?? '');
    if (parent) place(parent, [...below, page]);
    // A Set keeps the order of insertion, so the moment of adding is the place in the result.
    placed.add(page);
  }
  for (const page of pages) place(page);
  return [...placed];
}

/** What marks the documents at the top as brought along, such as "(Notion Import 05/03/26)". */
export function marcaDeImportacion(day = new Date()): string {
  // The month is counted from 0, hence the 1; 2026 % 100 leaves 26.
  const parts = [day.getDate(), day.getMonth() + 1, day.getFullYear() % 100];
  return `(Notion Import ${parts.map((part) => String(part).padStart(2, '0')).join('/')})`;
}

/** Makes a document of each page, one after the other. A page that fails costs no other. */
export async function importarDeNotion(asked: Importacion): Promise<Resultado> {
  const { workspaceId, notionToken, getToken, onProgress } = asked;
  // A reply of nothing and a reply without pages both end as an empty list, and so in the error
  // below.
  const { pages: listed = [] } =
    (await listNotionPages(workspaceId, notionToken, getToken())) ?? {};
  if (listed.length === 0) {
    throw new Error(
      'No se encontraron páginas. Compartí tus páginas con la integración en Notion.',
    );
  }
  const pages = ordenarPaginas(listed);
  // Ids that some page names as its parent. It lets an empty page be kept where others lie in it.
  const containers = new Set(pages.map((page) => page.parent_notion_id));
  // Taken once, so an import that runs past midnight still carries a single date.
  const mark = marcaDeImportacion();
  const result: Resultado = { imported: 0, failed: 0, skipped: 0 };
  // From a page's normalized id to its document. Parents are looked up in it during the loop,
  // which works because they come first, and links after it.
  const documents = new Map<string, number>();
  const withLinks: number[] = [];
  const total = pages.length;

  for (const [done, page] of pages.entries()) {
    onProgress({ done, total, current: page.title });
    try {
      const read = await getNotionPageMarkdown(
        workspaceId,
        notionToken,
        page.notion_id,
        getToken(),
      );
      const markdown = read?.markdown ?? '';
      // Only an empty page that is no database and has nothing inside is left out. An empty page
      // with children must become a document, or they would lose the one they belong under.
      if (!markdown.trim() && !page.is_database && !containers.has(page.notion_id)) {
        result.skipped += 1;
        continue;
      }
      // Undefined for a page at the top, and likewise where the parent isn't listed or has failed.
      const parent = documents.get(normalizada(page.parent_notion_id ?? ''));
      const title = page.title || 'Sin título';
      const content = await markdownToBlocksJSON(markdown);
      // Only documents without a parent get the mark: “Plan” becomes “Plan (Notion Import
      // 05/03/26)”, while a page below it keeps its plain title.
      const name = parent ? title : `${title} ${mark}`;
      const made = await createDocumentRequest(workspaceId, name, content, getToken(), parent);
      if (made) {
        documents.set(normalizada(page.notion_id), made.id);
        // Remembered for the second pass; documents without such links need no further request.
        if (markdown.includes('#nref-')) withLinks.push(made.id);
      }
      result.imported += 1;
    } catch (error) {
      // The loop goes on after this. Pages inside the failed one find no parent and are made at
      // the top, with the mark.
      console.error('[notion-import] page failed:', page.title, error);
      result.failed += 1;
    }
  }

  if (withLinks.length > 0) onProgress({ done: total, total, current: 'Vinculando referencias…' });
  // Runs when the map is complete. An error here is logged and leaves the counts alone: the
  // document exists, just with its links unchanged.
  for (const id of withLinks) {
    await vincular(asked, id, documents).catch((error) =>
      console.error('[notion-import] ref resolve failed:', id, error),
    );
  }
  // Sent once at the end, also when some pages failed.
  sendWindowEvent('qv:documents-updated', { workspaceId });
  return result;
}

/** A colleague may be writing in the document by now: the links are changed in the text as it is then. */
const MOST_TRIES = 5;

/**
 * Swaps the links in one stored document. Text and hash are read together, the hash goes along
 * with the write as base_hash, and a refused write starts over from a fresh read.
 */
async function vincular(
  { workspaceId, getToken }: Importacion,
  id: number,
  documents: ReadonlyMap<string, number>,
): Promise<void> {
  // Has no end condition of its own: it leaves by a write that succeeds, by finding nothing to
  // change, or by an error.
  for (let tried = 1; ; tried += 1) {
    const now = await getDocument(id, getToken());
    const before = now?.content ?? '';
    const content = conVinculos(before, documents);
    // Nothing to replace means nothing to write, as when the links point only to pages that
    // weren't imported.
    if (content === before) return;
    const fields = { content, base_hash: now?.content_hash };
    try {
      await updateDocumentRequest(workspaceId, id, fields, getToken());
      return;
    } catch (error) {
      // The fifth refusal is passed on to the caller. A failed read isn't retried, since it
      // happens outside the try.
      if (tried === MOST_TRIES) throw error;
    }
  }
}

/** Links to pages that came along lead to their documents; others stay. */
export const conVinculos = (text: string, documents: ReadonlyMap<string, number>): string =>
  text.replace(/#nref-([0-9a-f]+)/gi, (link, id: string) => {
    // The keys are in lower case, so a link written in capitals has to be lowered before it is
    // looked up.
    const document = documents.get(id.toLowerCase());
    return document ? `#qvdoc-${document}` : link;
  });
