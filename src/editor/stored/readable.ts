import { type Bloque, objectsIn, textoInline } from '../../records/richContent';
import type { PartialRichBlock, RichEditor } from '../schema';

interface Item {
  type?: string;
  text?: string;
  styles?: Record<string, unknown>;
}

/** What can be shown of blocks that hold something unknown. It must not be saved in their place. */
export function readablePart(
  blocks: readonly Bloque[],
  schema: RichEditor['schema'],
): PartialRichBlock[] {
  const { blockSchema, inlineContentSchema, styleSchema } = schema;
  const line = (content: unknown) =>
    Array.isArray(content)
      ? objectsIn<Item>(content).map((item) =>
          Object.hasOwn(inlineContentSchema, item.type ?? '')
            ? { ...item, ...(item.styles && { styles: known(item.styles, styleSchema) }) }
            : { type: 'text', text: textoInline([item]), styles: {} },
        )
      : content;
  return objectsIn<Bloque>(blocks).flatMap(({ type = '', props, content, children = [] }) => {
    const inside = readablePart(children, schema);
    if (Object.hasOwn(blockSchema, type)) {
      return { type, props, content: line(content), children: inside } as PartialRichBlock;
    }
    const words = textoInline(content);
    return words ? [{ type: 'paragraph', content: words, children: inside }] : inside;
  });
}

const known = (styles: object, schema: object) =>
  Object.fromEntries(Object.entries(styles).filter(([style]) => Object.hasOwn(schema, style)));
