import { type Bloque, objectsIn } from '../../records/richContent';

/** What a note can hold. */
const KEPT = new Set([
  'paragraph',
  'heading',
  'quote',
  'bulletListItem',
  'numberedListItem',
  'checkListItem',
  'toggleListItem',
]);

interface Item {
  type?: string;
  text?: string;
  content?: unknown;
  props?: { code?: string; name?: string; title?: string };
}

/** Whether some of these blocks hold more than lines of text. */
export const needsFlattening = (blocks: readonly Bloque[]): boolean =>
  blocks.some(
    ({ type = '', content, children = [] }) =>
      !KEPT.has(type) ||
      objectsIn<Item>(content).some((item) => item.type === 'inlinemath') ||
      needsFlattening(children),
  );

/** Whether some of these blocks are pictures or other files, of which no text is left. */
export const holdsFiles = (blocks: readonly Bloque[]): boolean =>
  blocks.some(
    ({ type = '', children = [] }) =>
      ['image', 'video', 'audio', 'file'].includes(type) || holdsFiles(children),
  );

/** The lines of text that these blocks come to. What has no words is left out. */
export const flattenToTextBlocks = (blocks: readonly Bloque[]): Bloque[] =>
  objectsIn<Bloque & { id?: string }>(blocks).flatMap(({ id, ...block }) => {
    const children = flattenToTextBlocks(block.children ?? []);
    if (!KEPT.has(block.type ?? '')) return [...linesOf(block), ...children];
    const content = Array.isArray(block.content) ? itemsAsText(block.content) : block.content;
    return [{ ...block, content, children }];
  });

function linesOf({ type, props, content }: Bloque): Bloque[] {
  if (type === 'table') return rowsOf(content).filter(Boolean).map(paragraph);
  if (type === 'codeBlock') return linesIn(textOf(content));
  if (type === 'mermaid' || type === 'math') return linesIn(String(props?.code ?? ''));
  if (!Array.isArray(content) || content.length === 0) return [];
  return [{ type: 'paragraph', content: itemsAsText(content), children: [] }];
}

const linesIn = (text: string) =>
  text
    .split(/\r?\n/)
    .map((line) => line.trimEnd())
    .filter(Boolean)
    .map(paragraph);

const paragraph = (text: string): Bloque => ({
  type: 'paragraph',
  content: [plain(text)],
  children: [],
});

const plain = (text = '') => ({ type: 'text', text, styles: {} });

function rowsOf(table: unknown): string[] {
  const { rows } = (table ?? {}) as { rows?: unknown };
  return objectsIn<{ cells?: unknown }>(rows).map(({ cells }) =>
    objectsIn<Item>(cells)
      .map((cell) => textOf(Array.isArray(cell) ? cell : cell.content).trim())
      .filter(Boolean)
      .join(' · '),
  );
}

const itemsAsText = (items: readonly unknown[]) =>
  objectsIn<Item>(items).map((item) =>
    item.type === 'inlinemath' ? plain(item.props?.code) : item,
  );

function textOf(content: unknown): string {
  if (typeof content === 'string') return content;
  return objectsIn<Item>(content)
    .map(({ type, text, content: inside, props }) => {
      if (type === 'text') return text;
      if (type === 'link') return textOf(inside);
      return type === 'inlinemath' ? props?.code : props?.name || props?.title;
    })
    .join('');
}
