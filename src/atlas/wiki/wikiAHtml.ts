import type { AtlasPage } from '../../records/atlas';
import { escaparHtml } from '../../records/html';

type Citations = readonly Pick<NonNullable<AtlasPage['page']>['citations'][number], 'n'>[];

// What stands in the place of a link or citation while the Markdown around it becomes HTML: no article holds these.
const OPEN = '\u0001';
const CLOSE = '\u0002';

/**
 * An article as HTML. "[[Ana]]" leads to the entity of that name (`names` has them in lower case), and "[3]" to
 * source 3; what leads nowhere keeps its words, or goes.
 */
export function wikiAHtml(
  text: string | null | undefined,
  names: ReadonlyMap<string, number>,
  citations: Citations = [],
): string {
  const sources = new Set(citations.map(({ n }) => Number(n)));
  const marked = (text ?? '')
    .replace(/\[\[([^\]]+)\]\]/g, (_, name: string) => {
      const id = names.get(name.trim().toLowerCase());
      return id === undefined ? name : `${OPEN}e:${id}:${name}${CLOSE}`;
    })
    .replace(/\[(\d{1,2})\]/g, (_, n: string) =>
      sources.has(Number(n)) ? `${OPEN}c:${n}${CLOSE}` : '',
    );
  return markdownBreveAHtml(marked)
    .replace(
      new RegExp(`${OPEN}e:(\\d+):([^${CLOSE}]*)${CLOSE}`, 'g'),
      '<a href="#" data-entity="$1">$2</a>',
    )
    .replace(new RegExp(`${OPEN}c:(\\d+)${CLOSE}`, 'g'), '<sup data-cite="$1">$1</sup>');
}

/** Headings, lists of one level, rules, and what is bold, italic or code. */
export function markdownBreveAHtml(text: string): string {
  const html: string[] = [];
  let items: string[] = [];
  const endList = () => {
    if (items.length > 0) html.push(`<ul>${items.join('')}</ul>`);
    items = [];
  };
  for (const line of text.split('\n').map((each) => each.trimEnd())) {
    const item = /^\s*[-*]\s+(.+)$/.exec(line)?.[1];
    const isRule = /^\s*-{3,}$/.test(line);
    if (item !== undefined && !isRule) {
      items.push(`<li>${inline(item)}</li>`);
      continue;
    }
    endList();
    const [, signs = '', heading = ''] = /^(#+) (.*)$/.exec(line) ?? [];
    if (isRule) html.push('<hr>');
    else if (signs) {
      const tag = signs.length > 2 ? 'h4' : 'h3';
      html.push(`<${tag}>${inline(heading)}</${tag}>`);
    } else if (line) html.push(`<p>${inline(line)}</p>`);
  }
  endList();
  return html.join('');
}

const inline = (text: string) =>
  escaparHtml(text)
    .replace(/\*\*(.+?)\*\*/g, '<strong>$1</strong>')
    .replace(/(?<!\*)\*(?!\*)(.+?)(?<!\*)\*(?!\*)/g, '<em>$1</em>')
    .replace(/`(.+?)`/g, '<code>$1</code>');
