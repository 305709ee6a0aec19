import type { PublishedItem } from '../../records/publication';
import { parsearBloques, textoDeBloque } from '../../records/richContent';
import { plegar } from '../../records/search';

/** A recap is named after the heading that its summary begins with: its page would say it twice. */
export function withoutTitle({
  kind,
  name,
  content,
}: Pick<PublishedItem, 'kind' | 'name' | 'content'>): string {
  const isTitle = (heading: string) =>
    kind === 'meeting' && heading.trim() !== '' && plegar(name).startsWith(plegar(heading.trim()));
  const blocks = parsearBloques(content);
  const [first, ...rest] = blocks ?? [];
  if (first) {
    const isHeading = first.type === 'heading' && isTitle(textoDeBloque(first));
    return isHeading ? JSON.stringify(rest) : content;
  }
  const [whole = '', ...headings] =
    /^\s*(?:#{1,2} +(.*)|<h[12][^<>]*>([^<]*)<\/h[12]>)\s*/.exec(content) ?? [];
  const heading = headings.find(Boolean)?.replace(/[*_]/g, '');
  return heading && isTitle(heading) ? content.slice(whole.length) : content;
}
