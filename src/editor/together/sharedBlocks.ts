import { _blocksToProsemirrorNode, _prosemirrorJSONToBlocks } from '@blocknote/core/yjs';
import { prosemirrorToYXmlFragment, yXmlFragmentToProseMirrorRootNode } from 'y-prosemirror';
import * as Y from 'yjs';
import { fromBase64 } from '../../platform/base64';
import { FIRST_BLOCKS, PERSIST, SHARED_BLOCKS } from '../../records/coediting';
import { namedIn, structsIn, structsOf } from '../../records/insideYjs';
import { mergeBlocks } from '../../records/mergeContents';
import { oneLine } from '../../records/oneLine';
import { type Bloque, parsearBloques } from '../../records/richContent';
import { serialize } from '../area/serialize';
import { isEmptyLine } from '../input/insertBlocks';
import type { PartialRichBlock, RichEditor } from '../schema';
import { storedToBlocks } from '../stored/toBlocks';
import { changeUnseen, hiddenEditor } from './hiddenEditor';
import { placeBlocks } from './placeBlocks';
import { shareLines } from './shareLines';

type Node = ReturnType<typeof _blocksToProsemirrorNode>;

const toNode = (blocks: PartialRichBlock[] | Bloque[]): Node =>
  _blocksToProsemirrorNode(hiddenEditor(), blocks as PartialRichBlock[]);

const toBlocks = (text: Node) =>
  _prosemirrorJSONToBlocks(hiddenEditor(), text.toJSON()) as Bloque[];

const readStored = (content: string): Node => toNode(storedToBlocks(content, hiddenEditor()));

const readShared = (doc: Y.Doc): Node =>
  yXmlFragmentToProseMirrorRootNode(blocksOf(doc), hiddenEditor().pmSchema);

export const blocksOf = (doc: Y.Doc) => doc.getXmlFragment(SHARED_BLOCKS);

/** The change that makes a shared text say what a stored one says. */
export const changeToStored = (doc: Y.Doc, content: string) => changeTo(doc, readStored(content));

/**
 * The change that brings into a shared text what was changed elsewhere, from `base` to `content`. What its
 * editors changed meanwhile stays.
 */
export function changeFromOutside(
  doc: Y.Doc,
  { base, content }: { base: string; content: string },
): Uint8Array {
  const text = toBlocks(readShared(copyOf(doc)));
  return changeTo(doc, toNode(mergeBlocks(text, asStored(base), asStored(content))));
}

/** What is done to a shared text that no editor shows, and what the text says then. */
export function changeByHand<Result>(doc: Y.Doc, change: (editor: RichEditor) => Result) {
  const blocks = toBlocks(readShared(copyOf(doc))) as PartialRichBlock[];
  const { result, text } = changeUnseen(blocks, change);
  return { bytes: changeTo(doc, text), content: serialize(text), result };
}

/** The blocks of a stored text. Those that have no ids of their own have none here either. */
export function asStored(content: string): Bloque[] {
  const blocks = toBlocks(readStored(content));
  // An editor ends every text with an empty line.
  if (isEmptyLine(blocks.at(-1) as PartialRichBlock)) blocks.pop();
  // HTML has no ids: then each line is known by its words.
  return parsearBloques(content) ? blocks : blocks.map((block) => ({ ...block, id: undefined }));
}

/**
 * Whether a shared text has the same words, files, ticks and references as a stored one. How they are
 * formatted doesn't count.
 */
export const saysTheSame = (doc: Y.Doc, content: string) =>
  saidIn(readShared(copyOf(doc))) === saidIn(readStored(content));

const SAYING = ['url', 'code', 'checked', 'docId', 'recapId', 'canvasId', 'fileId'];
const PLAIN = new Set(['blockGroup', 'blockContainer', 'paragraph']);

function saidIn(text: Node): string {
  const said: unknown[] = [];
  text.descendants((node) => {
    if (node.isText) said.push(node.text);
    else if (!PLAIN.has(node.type.name)) {
      said.push(node.type.name, ...SAYING.map((name) => node.attrs[name]));
    }
    if (node.isTextblock) said.push(' ');
  });
  return oneLine(said.join(''));
}

/** A shared text, which begins like every other one. */
export function newText(): Y.Doc {
  const doc = new Y.Doc();
  Y.applyUpdate(doc, fromBase64(FIRST_BLOCKS), PERSIST);
  shareLines(doc, hiddenEditor().pmSchema);
  return doc;
}

function changeTo(doc: Y.Doc, text: Node): Uint8Array {
  const copy = copyOf(doc);
  const changes: Uint8Array[] = [];
  copy.on('update', (change) => changes.push(change));
  copy.transact(() => {
    placeBlocks(blocksOf(copy), text, { before: new Map(), changed: new Set() });
    prosemirrorToYXmlFragment(text, blocksOf(copy));
  });
  return Y.mergeUpdates(changes);
}

function copyOf(doc: Y.Doc): Y.Doc {
  const copy = newText();
  Y.applyUpdate(copy, Y.encodeStateAsUpdate(doc));
  return copy;
}

/**
 * Whether an editor can show what is in a shared text or in a change of it. The framework takes whatever it
 * doesn't know out of the text, for everybody.
 */
function isKnown(structs: Parameters<typeof namedIn>[0]): boolean {
  const known = hiddenEditor().pmSchema;
  const { nodes, marks } = namedIn(structs);
  return (
    nodes.every((name) => known.nodes[name]) &&
    marks.every((name) => known.marks[name.replace(HASH, '')])
  );
}

/** Marks that can lie over one another carry a hash after their name. */
const HASH = /--[a-zA-Z0-9+/=]{8}$/;

export const isKnownText = (doc: Y.Doc) => isKnown(structsOf(doc));
export const isKnownChange = (bytes: Uint8Array) => isKnown(structsIn(bytes));
