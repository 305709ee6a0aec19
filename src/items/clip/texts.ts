import type { WebClip } from '../../records/clip';
import { bloquesDeMarkdown } from '../../records/markdown';
import { linesOfBlocks } from '../../records/plainText';
import { kindOfClip } from './kinds';

/** Where a clip comes from, in a word or two. */
export const clipSourceLabel = (
  clip: Pick<WebClip, 'source' | 'domain' | 'from_name' | 'from_email'>,
): string => kindOfClip(clip).label(clip);

/** The picture by which browsers know a site; empty where there is no site. */
export function clipIconUrl({ url }: Pick<WebClip, 'url'>): string {
  const site = URL.parse(url);
  return site && /^https?:$/.test(site.protocol) ? new URL('/favicon.ico', site).href : '';
}

/** A short summary as plain words: whoever wrote it may have used Markdown. */
export const summaryPreviewText = ({ summary_preview }: Pick<WebClip, 'summary_preview'>): string =>
  linesOfBlocks(bloquesDeMarkdown(summary_preview ?? '')).join(' ');
