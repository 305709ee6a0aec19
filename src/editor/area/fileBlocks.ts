import { type Bloque, objectsIn } from '../../records/richContent';

/** The blocks that show a file. */
export const FILE_TYPES = new Set(['file', 'image', 'video', 'audio']);

/** Every file that a text holds, blocks before what is nested in them. */
export function fileBlocksOf(blocks: readonly Bloque[]): { url: string; name: string }[] {
  return blocks.flatMap(({ type = '', props, content, children = [] }) => [
    ...(FILE_TYPES.has(type) ? named(props) : []),
    ...objectsIn<Bloque>(content).flatMap((item) =>
      item.type === 'fileref' ? named(item.props) : [],
    ),
    ...fileBlocksOf(children),
  ]);
}

function named({ url, name, fileName }: Record<string, unknown> = {}) {
  return url ? [{ url: String(url), name: String(name || fileName || lastSegment(url)) }] : [];
}

const lastSegment = (url: unknown) => String(url).split('/').at(-1);
