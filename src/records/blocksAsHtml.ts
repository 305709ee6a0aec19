import { escaparAtributo, escaparHtml } from './html';
import { type Bloque, objectsIn, parsearBloques } from './richContent';
import { spansOf } from './tableCells';

export type ReferenceKind = 'doc' | 'recap' | 'canvas' | 'file';

/** How a reference to an item is written. */
export type ReferenceMarkup = (kind: ReferenceKind, id: string, title: string) => string;

/** The kind of list that a block belongs to. */
export const LISTS: Record<string, 'ul' | 'ol'> = {
  bulletListItem: 'ul',
  checkListItem: 'ul',
  numberedListItem: 'ol',
};

/** A piece of a line. */
export interface Item {
  type?: string;
  text?: string;
  href?: string;
  content?: unknown;
  styles?: Record<string, unknown>;
  props?: Record<string, string | undefined>;
}

/** From the innermost to the outermost. */
const STYLES = { code: 'code', bold: 'strong', italic: 'em', underline: 'u', strike: 's' };

interface HtmlWriting {
  /** An editor will read it: what isn't words is written as editors know it, and not left out. */
  isReadBack?: boolean;
}

/** Writes blocks as simple HTML, to be read elsewhere than in the editor. */
export function blocksAsHtml(
  reference: ReferenceMarkup,
  { isReadBack = false }: HtmlWriting = {},
): (blocks: readonly Bloque[]) => string {
  function blocksToHtml(blocks: readonly Bloque[]): string {
    let html = '';
    let open = '';
    for (const block of objectsIn<Bloque>(blocks)) {
      const list = LISTS[block.type ?? ''] ?? '';
      if (list !== open) {
        if (open) html += `</${open}>`;
        if (list) html += `<${list}>`;
        open = list;
      }
      html += list
        ? `<li>${boxOf(block)}${inlineToHtml(block.content)}${blocksToHtml(block.children ?? [])}</li>`
        : blockToHtml(block);
    }
    return open ? `${html}</${open}>` : html;
  }

  const boxOf = ({ type, props }: Bloque) =>
    isReadBack && type === 'checkListItem'
      ? `<input type="checkbox"${props?.checked ? ' checked' : ''}>`
      : '';

  function blockToHtml({ type = '', props = {}, content, children = [] }: Bloque): string {
    const attribute = (name: string) =>
      escaparHtml(String(props[name] ?? '')).replaceAll('"', '&quot;');
    const url = attribute('url');
    switch (type) {
      case 'divider':
      case 'horizontalRule':
        return '<hr>';
      case 'image':
        return url && `<img src="${url}" alt="${attribute('name')}">`;
      case 'file':
      case 'video':
      case 'audio':
        return url && `<p><a href="${url}">${attribute('name') || url.split('/').at(-1)}</a></p>`;
      case 'table':
        return tableToHtml(content);
    }
    const code = String(props.code ?? '');
    if (isReadBack && type === 'math') {
      return `<div data-math="${escaparAtributo(code)}"><p>$$${escaparHtml(code)}$$</p></div>`;
    }
    if (isReadBack && type === 'mermaid') {
      return `<pre data-diagram="${Number(props.width) || 0}"><code class="language-mermaid">${escaparHtml(code)}</code></pre>`;
    }
    const words = inlineToHtml(content);
    return frameOf(type, words, props) + blocksToHtml(children);
  }

  function tableToHtml(content: unknown): string {
    const { rows } = (content ?? {}) as { rows?: unknown };
    if (!Array.isArray(rows)) return '';
    const written = objectsIn<{ cells?: unknown }>(rows).map(({ cells }) => {
      const row = objectsIn<{ content?: unknown }>(cells).map((cell) => {
        const spans = Object.entries(spansOf(cell)).filter(([, count]) => count > 1);
        const reach = spans.map(([name, count]) => ` ${name}="${count}"`).join('');
        return `<td${reach}>${inlineToHtml(Array.isArray(cell) ? cell : cell.content)}</td>`;
      });
      return `<tr>${row.join('')}</tr>`;
    });
    return `<table><tbody>${written.join('')}</tbody></table>`;
  }

  const inlineToHtml = (content: unknown): string =>
    objectsIn<Item>(content).map(itemToHtml).join('');

  function itemToHtml({
    type = '',
    text = '',
    href = '',
    content,
    styles,
    props = {},
  }: Item): string {
    const chip = (kind: ReferenceKind, id = '', title = '') =>
      reference(kind, id, title || 'Documento');
    switch (type) {
      case 'link':
        return `<a href="${escaparHtml(href).replaceAll('"', '&quot;')}">${inlineToHtml(content)}</a>`;
      case 'docref':
        return chip('doc', props.docId, props.title);
      case 'recapref':
        return chip('recap', props.recapId, props.title);
      case 'canvasref':
        return chip('canvas', props.canvasId, props.title);
      case 'fileref':
        return isReadBack
          ? fileAsHtml(props)
          : chip('file', props.fileId, props.name || props.title);
      case 'inlinemath':
        if (isReadBack) {
          return `<span data-math="${escaparAtributo(props.code ?? '')}">$${escaparHtml(props.code ?? '')}$</span>`;
        }
        return `<code>${escaparHtml(props.code ?? '')}</code>`;
    }
    return Object.entries(STYLES).reduce(
      (html, [style, tag]) => (html && styles?.[style] ? `<${tag}>${html}</${tag}>` : html),
      escaparHtml(text),
    );
  }

  return blocksToHtml;
}

/** With the address, without which nobody can open it. */
function fileAsHtml({ fileId = '', name = '', url = '', mime = '' }: NonNullable<Item['props']>) {
  const data = {
    ref: 'file',
    'ref-id': fileId,
    'ref-title': name,
    'ref-url': url,
    'ref-mime': mime,
  };
  const written = Object.entries(data).map(
    ([key, value]) => `data-${key}="${escaparAtributo(value)}"`,
  );
  return `<span ${written.join(' ')}>${escaparHtml(name)}</span>`;
}

function frameOf(type: string, words: string, props: Record<string, unknown>): string {
  if (type === 'quote') return `<blockquote><p>${words}</p></blockquote>`;
  if (type === 'codeBlock') return `<pre><code>${words}</code></pre>`;
  if (type !== 'heading') return `<p>${words}</p>`;
  const level = Math.min(3, Math.max(1, Number(props.level) || 1));
  return `<h${level}>${words}</h${level}>`;
}

/** A stored text as HTML, in whichever of the two forms it is stored. */
export function storedAsHtml(
  content: string | null | undefined,
  blocksToHtml: (blocks: readonly Bloque[]) => string,
): string {
  const blocks = content?.trim() ? parsearBloques(content) : [];
  return blocks ? blocksToHtml(blocks) : (content ?? '');
}
