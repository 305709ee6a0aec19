import { textosYEtiquetas } from '../../src/records/html';
import { DOCUMENT_LINK } from '../../src/records/itemLinks';
import { parsearBloques } from '../../src/records/richContent';

/** What the text of a document points to: items of the workspace, and addresses of stored files. */
export interface Reference {
  kind: 'document' | 'canvas' | 'recap' | 'file' | 'url';
  target: string;
}

type Node = Record<string, unknown>;

/** Chips by their type in the text, with the property that holds the id. */
const chips: Record<string, [kind: Reference['kind'], id: string]> = {
  docref: ['document', 'docId'],
  canvasref: ['canvas', 'canvasId'],
  recapref: ['recap', 'recapId'],
  fileref: ['file', 'fileId'],
};

const htmlChips: Record<string, Reference['kind']> = {
  doc: 'document',
  canvas: 'canvas',
  recap: 'recap',
  file: 'file',
};

/** No id and no stored file's address is longer. An image may stand in the text itself, and no index takes that. */
const LONGEST = 500;

export function referencesIn(content: string): Reference[] {
  const found = new Map<string, Reference>();
  const add = (kind: Reference['kind'], target: unknown) => {
    if (typeof target !== 'string' || !target || target.length > LONGEST) return;
    found.set(`${kind}:${target}`, { kind, target });
  };
  const blocks = parsearBloques(content);
  if (blocks) readBlocks(blocks, add);
  else readHtml(content, add);
  return [...found.values()];
}

type Add = (kind: Reference['kind'], target: unknown) => void;

/** Blocks, cells and pieces of a line nest in one another, so every object is looked at alike. */
function readBlocks(value: unknown, add: Add): void {
  if (Array.isArray(value)) {
    for (const each of value) readBlocks(each, add);
    return;
  }
  if (typeof value !== 'object' || value === null) return;
  const node = value as Node;
  const props = (node.props ?? {}) as Node;
  const [kind, id] = chips[String(node.type)] ?? [];
  if (kind && id) add(kind, props[id]);
  add('url', props.url);
  addLink(node.href, add);
  for (const inside of [node.content, node.rows, node.cells, node.children])
    readBlocks(inside, add);
}

function readHtml(html: string, add: Add): void {
  const tags = textosYEtiquetas(html).filter((_, index) => index % 2 === 1);
  for (const tag of tags) {
    const kind = htmlChips[attribute(tag, 'data-ref') ?? ''];
    if (kind) add(kind, attribute(tag, 'data-ref-id'));
  }
  for (const [, name, quoted = ''] of html.matchAll(/\s(href|src)="([^"]*)"/g)) {
    const address = quoted.replaceAll('&amp;', '&');
    if (address.startsWith(DOCUMENT_LINK)) addLink(address, add);
    else if (name === 'src' || address.includes('/storage/v1/object/')) add('url', address);
  }
}

function addLink(href: unknown, add: Add): void {
  if (typeof href !== 'string' || !href.startsWith(DOCUMENT_LINK)) return;
  add('document', href.slice(DOCUMENT_LINK.length));
}

function attribute(tag: string, name: string): string | undefined {
  return new RegExp(`\\s${name}="([^"]*)"`).exec(tag)?.[1];
}
