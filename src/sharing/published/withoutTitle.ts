import type { PublishedItem } from '../../records/publication';
import { parsearBloques, textoDeBloque } from '../../records/richContent';
import { plegar } from '../../records/search';

/** A recap is named after the first heading of its summary: its page would say it twice. */
export function withoutTitle({
  kind,
  name,
  content,
}: Pick<PublishedItem, 'kind' | 'name' | 'content'>): string {
  if (kind !== 'meeting') return content;
  const isTitle = (heading: string) =>
    heading.trim() !== '' && plegar(name).startsWith(plegar(heading.trim()));
  const blocks = parsearBloques(content);
  if (blocks) {
    const first = blocks.find(({ type }) => type === 'heading');
    const isRepeated = first && isTitle(textoDeBloque(first));
    return isRepeated ? JSON.stringify(blocks.filter((block) => block !== first)) : content;
  }
  const heading = /^#{1,6} +(.*)\n*|<h[1-6][^<>]*>([^<]*)<\/h[1-6]>\s*/m.exec(content);
  const [whole = '', markdown, html] = heading ?? [];
  const isRepeated = isTitle((markdown ?? html ?? '').replace(/[*_]/g, ''));
  return isRepeated ? content.replace(whole, '') : content;
}
