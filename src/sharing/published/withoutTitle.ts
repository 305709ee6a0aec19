import type { PublishedItem } from '../../records/publication';
import { isNamedAfter, withoutName } from '../../records/recapName';
import { parsearBloques, textoDeBloque } from '../../records/richContent';

/** A recap is named after the first heading of its summary: its page would say it twice. */
export function withoutTitle({
  kind,
  name,
  content,
}: Pick<PublishedItem, 'kind' | 'name' | 'content'>): string {
  if (kind !== 'meeting') return content;
  const blocks = parsearBloques(content);
  if (blocks) {
    const first = blocks.find(({ type }) => type === 'heading');
    const isRepeated = first && isNamedAfter(name, textoDeBloque(first));
    return isRepeated ? JSON.stringify(blocks.filter((block) => block !== first)) : content;
  }
  const [whole = '', html = ''] = /<h[1-6][^<>]*>([^<]*)<\/h[1-6]>\s*/.exec(content) ?? [];
  return isNamedAfter(name, html) ? content.replace(whole, '') : withoutName(name, content);
}
