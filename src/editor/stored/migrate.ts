import { traducir } from '../../i18n';
import { isRecord } from '../../records/isRecord';
import { DOCUMENT_LINK } from '../../records/itemLinks';
import { type Bloque, objectsIn, textoInline } from '../../records/richContent';

/** The document that an older link points to; null for every other address. */
export const documentOfLink = (href: unknown): string | null =>
  (typeof href === 'string' &&
    href.startsWith(DOCUMENT_LINK) &&
    href.slice(DOCUMENT_LINK.length)) ||
  null;

/**
 * Blocks as they are written today, from blocks as they may have been stored: by an older version, or by a
 * program that left something out. A piece without words costs none of the others.
 */
export function migrateStoredBlocks<Blocks>(blocks: Blocks): Blocks;
export function migrateStoredBlocks(blocks: unknown): unknown {
  return Array.isArray(blocks) ? objectsIn(blocks).map(migrateBlock) : blocks;
}

function migrateBlock(stored: Bloque): unknown {
  if (stored.type === 'link' || stored.type === 'text') {
    return { type: 'paragraph', content: migrateLine([stored]) };
  }
  if (stored.type === 'table' && !hasCells(stored.content)) {
    return { ...stored, type: 'paragraph', props: {}, content: [] };
  }
  const block = stored.children
    ? { ...stored, children: migrateStoredBlocks(stored.children) }
    : stored;
  if (block.type === 'file') return fileAsChip(block) ?? block;
  return Array.isArray(block.content) ? { ...block, content: migrateLine(block.content) } : block;
}

/** An editor draws no table without them. */
const hasCells = (content: unknown): boolean => {
  const rows = isRecord(content) ? objectsIn<{ cells?: unknown[] }>(content.rows) : [];
  return rows.length > 0 && rows.every(({ cells }) => cells?.length);
};

const migrateLine = (content: readonly unknown[]) =>
  content.filter((item) => typeof item === 'string' || isWhole(item)).map(migrateItem);

const isWhole = (item: unknown): boolean =>
  isRecord(item) && (item.type !== 'text' || typeof item.text === 'string');

/** A stored file as a chip in a line of its own, with its caption after it. Null while it has no file. */
export function fileAsChip({ id, props = {}, children }: Bloque & { id?: string }): Bloque | null {
  const { url = '', name = '', caption = '' } = props;
  if (!url && !name) return null;
  const chip = {
    type: 'fileref',
    props: { fileId: '', url, name: name || 'Archivo', mime: '' },
  };
  const words = caption ? [{ type: 'text', text: ` ${caption}`, styles: {} }] : [];
  return { id, type: 'paragraph', props: {}, content: [chip, ...words], children } as Bloque;
}

function migrateItem(item: unknown): unknown {
  if (!isRecord(item) || item.type !== 'link') return item;
  const docId = documentOfLink(item.href);
  if (!docId) return item.content ? item : { ...item, content: String(item.href ?? '') };
  return {
    type: 'docref',
    props: { docId, title: textoInline(item.content) || traducir('Documento') },
  };
}
