import { isDiagramFile } from '../../records/diagramFile';
import type { TipoDeItem } from '../folder';

const MARKDOWN = /\.(md|markdown|mdown|mkd|mdx)$/i;

export const isMarkdownFile = ({ name, type }: Pick<File, 'name' | 'type'>): boolean =>
  MARKDOWN.test(name) || type === 'text/markdown';

/** Neither becomes a document nor a canvas where files are dropped. */
export const isAttachment = (file: File): boolean => !isMarkdownFile(file) && !isDiagramFile(file);

/** What a file becomes: a diagram a canvas, if it is to be drawn. */
export const kindOf = (file: File, draws: boolean): TipoDeItem =>
  isMarkdownFile(file) ? 'document' : draws && isDiagramFile(file) ? 'canvas' : 'file';

export const markdownBaseName = (name: string): string =>
  name.replace(MARKDOWN, '').trim() || 'Documento';

/** What can be read out of pictures at a time. */
export const MAX_IMAGES_BYTES = 10 * 1024 * 1024;

/** Without its last ending. */
export const fileBaseName = (name: string): string => name.replace(/\.[^.]*$/, '') || 'Documento';

const KB = 1024;

/** Such as "3.4 MB"; "—" where nobody knows. */
export function formatFileSize(bytes: number | null | undefined): string {
  if (!bytes) return '—';
  if (bytes < KB) return `${bytes} B`;
  return bytes < KB * KB ? `${Math.round(bytes / KB)} KB` : `${(bytes / KB / KB).toFixed(1)} MB`;
}
