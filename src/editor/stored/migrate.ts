import { traducir } from '../../i18n';
import { isRecord } from '../../records/isRecord';
import { type Bloque, textoInline } from '../../records/richContent';

const DOC_LINK = '#qvdoc-';

/** The document that an older link points to; null for every other address. */
export const documentOfLink = (href: unknown): string | null =>
  (typeof href === 'string' && href.startsWith(DOC_LINK) && href.slice(DOC_LINK.length)) || null;

/** Blocks as they are written today, from blocks as they may have been stored. */
export function migrateStoredBlocks<Blocks>(blocks: Blocks): Blocks;
export function migrateStoredBlocks(blocks: unknown): unknown {
  return Array.isArray(blocks) ? blocks.map(migrateBlock) : blocks;
}

function migrateBlock(stored: unknown): unknown {
  if (!isRecord(stored)) return stored;
  const block = stored.children
    ? { ...stored, children: migrateStoredBlocks(stored.children) }
    : stored;
  if (block.type === 'file') return fileAsChip(block) ?? block;
  return Array.isArray(block.content)
    ? { ...block, content: block.content.map(migrateItem) }
    : block;
}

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
  if (!docId) return item;
  return {
    type: 'docref',
    props: { docId, title: textoInline(item.content) || traducir('Documento') },
  };
}
