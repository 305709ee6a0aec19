import { escaparHtml } from '../../records/html';

/** The kinds of list by how an item of them begins. */
const ITEMS = [
  { kind: 'task', pattern: /^-\s+\[([ xX])\]\s+(.+)$/ },
  { kind: 'bullet', pattern: /^[-*•→]\s+(.+)$/ },
  { kind: 'numbered', pattern: /^\d+[.)]\s+(.+)$/ },
] as const;

const TAGS = {
  task: ['<ul data-type="taskList">', '</ul>'],
  bullet: ['<ul>', '</ul>'],
  numbered: ['<ol>', '</ol>'],
} as const;

type ListKind = keyof typeof TAGS;

/** A summary in the few signs that summaries are written with, as the editor reads it. */
export function summaryMarkdownToHtml(markdown: string): string {
  const html: string[] = [];
  let open: ListKind | null = null;
  const goOnWith = (kind: ListKind | null) => {
    if (kind === open) return;
    if (open) html.push(TAGS[open][1]);
    if (kind) html.push(TAGS[kind][0]);
    open = kind;
  };
  for (const line of markdown.split('\n').map((each) => each.trim())) {
    const item = itemIn(line);
    goOnWith(item?.kind ?? null);
    if (item) html.push(item.html);
    else if (line && line !== '---') html.push(...paragraph(line, html.length === 0));
  }
  goOnWith(null);
  return html.join('\n');
}

function itemIn(line: string): { kind: ListKind; html: string } | null {
  for (const { kind, pattern } of ITEMS) {
    const found = pattern.exec(line);
    if (!found) continue;
    const words = withBold(found.at(-1) ?? '');
    if (kind !== 'task') return { kind, html: `<li>${words}</li>` };
    const isChecked = found[1] !== ' ';
    return {
      kind,
      html: `<li data-type="taskItem" data-checked="${isChecked}"><p>${words}</p></li>`,
    };
  }
  return null;
}

function paragraph(line: string, isFirst: boolean): string[] {
  const heading = /^(#{1,3})\s+(.+)$/.exec(line);
  if (!heading) return [`<p>${withBold(line)}</p>`];
  const level = heading[1]?.length ?? 1;
  const air = level > 1 && !isFirst ? ['<p></p>'] : [];
  return [...air, `<h${level}>${withBold(heading[2] ?? '')}</h${level}>`];
}

const withBold = (text: string) =>
  escaparHtml(text).replace(/\*\*(.+?)\*\*/g, '<strong>$1</strong>');
