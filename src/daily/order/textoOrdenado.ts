import { textoDeInline } from '../../records/lines/noteText';
import { bloquesDeMarkdown } from '../../records/markdown';
import {
  aplanarBloques,
  type Bloque,
  objectsIn,
  parsearBloques,
  tieneContenido,
} from '../../records/richContent';

const keyOf = ({ content }: Bloque) =>
  textoDeInline(content)
    .replace(/[*_`~]/g, '')
    .replace(/\s+/g, ' ')
    .trim();

/** Whether a line holds more than words, such as a link or somebody's name. */
const holdsMore = ({ content }: Bloque): boolean =>
  !Array.isArray(content) ||
  objectsIn<{ type?: string }>(content).some(({ type }) => type !== 'text');

/** The lines that only come back whole if nobody touches their words. */
export const lineasConAlgoMas = (content: string): string[] =>
  aplanarBloques(parsearBloques(content) ?? [])
    .filter(({ block }) => tieneContenido(block) && holdsMore(block))
    .map(({ block }) => keyOf(block))
    .filter(Boolean);

/**
 * A note in the order that its Markdown gives it. A line that says the same as before is the one from before,
 * with its links, names and ticks; what the Markdown can't hold comes last.
 */
export function textoOrdenado(content: string, markdown: string): string {
  const before = aplanarBloques(parsearBloques(content) ?? []).map(({ block }) => block);
  const lines = new Map<string, Bloque[]>();
  for (const block of before) {
    const key = keyOf(block);
    if (key) lines.set(key, [...(lines.get(key) ?? []), block]);
  }
  const asBefore = (block: Bloque): Bloque => {
    const known = lines.get(keyOf(block))?.shift();
    const isTicked = known?.type === 'checkListItem' && block.type !== 'heading';
    return {
      ...block,
      ...(known && { content: known.content }),
      ...(isTicked && { type: known.type, props: known.props }),
      children: (block.children ?? []).map(asBefore),
    };
  };
  const ordered = bloquesDeMarkdown(markdown).map(asBefore);
  const left = new Set([...lines.values()].flat());
  const lost = before
    .filter((block) => holdsMore(block) && (left.has(block) || !keyOf(block)))
    .map((block) => ({ ...block, children: [] }));
  return JSON.stringify([...ordered, ...lost]);
}
