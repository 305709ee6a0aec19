const MARKDOWN = /\.(md|markdown|mdown|mkd|mdx)$/i;

export const isMarkdownFile = ({ name, type }: Pick<File, 'name' | 'type'>): boolean =>
  MARKDOWN.test(name) || type === 'text/markdown';

export const markdownBaseName = (name: string): string =>
  name.replace(MARKDOWN, '').trim() || 'Documento';
