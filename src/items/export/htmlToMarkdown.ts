/** A whole element of this name, up to its first closing tag. */
const element = (name: string) => new RegExp(`<${name}(?:\\s[^>]*)?>(.*?)</${name}\\s*>`, 'gis');

const withoutTags = (html: string) => html.replace(/<[^>]*>/g, '');

const BREAK = '\n\n';

/** The order counts: each step reads what the ones before it left. */
const STEPS: [RegExp, (content: string) => string][] = [
  [/<br(?:\s[^>]*)?>/gi, () => '\n'],
  [element('h1'), (text) => `# ${withoutTags(text)}${BREAK}`],
  [element('h2'), (text) => `## ${withoutTags(text)}${BREAK}`],
  [element('h3'), (text) => `### ${withoutTags(text)}${BREAK}`],
  [element('strong'), (text) => `**${text}**`],
  [element('b'), (text) => `**${text}**`],
  [element('em'), (text) => `_${text}_`],
  [element('i'), (text) => `_${text}_`],
  [/<img(\s[^>]*)>/gi, image],
  [element('li'), (text) => `- ${withoutTags(text).trim()}\n`],
  [element('p'), (text) => `${withoutTags(text).trim()}${BREAK}`],
];

function image(attributes: string): string {
  const of = (name: string) => new RegExp(`\\s${name}="([^"]*)"`, 'i').exec(attributes)?.[1];
  const address = of('src');
  return address === undefined ? '' : `![${of('alt') ?? ''}](${address})${BREAK}`;
}

/** What has no marks here still stands apart. */
const withSpaces = (html: string) =>
  html
    .replace(/<\/t[dh]\s*>/gi, ' ')
    .replace(/ ?<\/tr\s*>/gi, '\n')
    .replace(/<\/(?:h[4-6]|table|blockquote|pre)\s*>/gi, BREAK);

const ENTITIES = { '&nbsp;': ' ', '&lt;': '<', '&gt;': '>' };

/** The plain Markdown of a text: headings, lists, pictures, and what is bold or slanted. */
export function htmlToMarkdown(html: string): string {
  const marked = STEPS.reduce(
    (text, [pattern, write]) => text.replace(pattern, (_, content: string) => write(content)),
    html,
  );
  return withoutTags(withSpaces(marked))
    .replace(/&(?:nbsp|lt|gt);/g, (entity) => ENTITIES[entity as keyof typeof ENTITIES])
    .replaceAll('&amp;', '&')
    .replace(/\n{3,}/g, BREAK)
    .trim();
}
