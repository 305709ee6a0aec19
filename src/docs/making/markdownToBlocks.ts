import { newUuid } from '../../platform/uuid';
import { isRecord } from '../../records/isRecord';
import { bloquesDeMarkdown } from '../../records/markdown';
import { type Bloque, conIds, textoInline } from '../../records/richContent';

/** A text that somebody brings along, as a document stores it: with its pictures and links to documents. */
export const markdownToBlocksJSON = (markdown: string): string =>
  JSON.stringify(conIds(imported(bloquesDeMarkdown(markdown)), newUuid));

const DOCUMENT = '#qvdoc-';

const imported = (blocks: readonly Bloque[]): Bloque[] =>
  blocks.map((block) => ({
    ...(pictureOf(block) ?? { ...block, content: withReferences(block.content) }),
    ...(block.children && { children: imported(block.children) }),
  }));

/** A picture that has a line to itself, which is read as a mark before a link. */
function pictureOf({ type, content }: Bloque): Bloque | null {
  if (type !== 'paragraph' || !Array.isArray(content) || content.length !== 2) return null;
  const [mark, link] = content;
  if (mark?.text !== '!' || typeof link?.href !== 'string') return null;
  const caption = textoInline(link.content);
  return { type: 'image', props: { url: link.href, caption, name: caption || 'Imagen' } };
}

function withReferences(content: unknown): unknown {
  if (!Array.isArray(content)) return content;
  return content.map((piece) => {
    const { href } = isRecord(piece) ? piece : {};
    const docId = typeof href === 'string' && href.startsWith(DOCUMENT) ? href.slice(7) : '';
    if (!docId) return piece;
    return { type: 'docref', props: { docId, title: textoInline(piece.content) || 'Documento' } };
  });
}
