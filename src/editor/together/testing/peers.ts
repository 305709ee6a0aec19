import { BlockNoteEditor } from '@blocknote/core';
import { withCollaboration } from '@blocknote/core/yjs';
import * as Y from 'yjs';
import { fromBase64 } from '../../../platform/base64';
import { FIRST_BLOCKS } from '../../../records/coediting';
import { lettersOf } from '../../../records/letters/Letters';
import { undoSteps } from '../../input/undoSteps';
import { type RichBlock, type RichEditor, richContentSchema } from '../../schema';
import { changesAlone } from '../changesAlone';
import { holdCursor } from '../holdCursor';
import { keepLine, showChange } from '../keepLine';
import { keepUndo } from '../keepUndo';
import { keepWhole } from '../keepWhole';
import { blocksOf } from '../sharedBlocks';
import { shareLines } from '../shareLines';

/** One person's editor, and how much it has heard of what was said. */
export interface Peer {
  doc: Y.Doc;
  editor: RichEditor;
  heard: number;
}

/** What the backend passes on, in its order. */
export interface Said {
  by: Peer;
  change: Uint8Array;
  /** What its writer had heard of. */
  known: Map<number, number>;
}

/** People who edit one text, and hear of each other's changes when they are told to. */
export class Together {
  readonly said: Said[] = [];
  private readonly editors: RichEditor[] = [];

  peer(clientID: number): Peer {
    const doc = new Y.Doc();
    doc.clientID = clientID;
    lettersOf(doc);
    Y.applyUpdate(doc, fromBase64(FIRST_BLOCKS));
    const collaboration = { fragment: blocksOf(doc), user: { name: '', color: '#000000' } };
    const extensions = [changesAlone(), keepUndo(), undoSteps()];
    const options = withCollaboration({ schema: richContentSchema, collaboration, extensions });
    const editor = BlockNoteEditor.create(options) as unknown as RichEditor;
    keepWhole(editor.pmSchema);
    shareLines(doc, editor.pmSchema);
    editor.mount(document.body.appendChild(document.createElement('div')));
    holdCursor(doc, editor);
    this.editors.push(editor);
    const peer = { doc, editor, heard: 0 };
    doc.on('update', (change, origin) => {
      if (origin === 'heard') return;
      const known = Y.decodeStateVector(Y.encodeStateVector(doc));
      this.said.push({ by: peer, change, known });
    });
    return peer;
  }

  /** Each editor left open makes the next one slower. */
  end() {
    for (const { _tiptapEditor: editor } of this.editors) editor.destroy();
    document.body.replaceChildren();
  }

  hear(peer: Peer, upTo = this.said.length) {
    for (; peer.heard < upTo; peer.heard++) {
      const message = this.said[peer.heard];
      if (!message || message.by === peer) continue;
      const { change, known } = message;
      const isKnown = ({ client, clock }: Y.ID) => clock < (known.get(client) ?? 0);
      const goOn = keepLine(peer.editor, { change, isKnown });
      showChange(peer.editor, () => Y.applyUpdate(peer.doc, change, 'heard'));
      goOn();
    }
  }
}

export const linesIn = (blocks: RichBlock[]): RichBlock[] =>
  blocks.flatMap((block) => [block, ...linesIn(block.children)]);

export function wordsOf({ content }: Pick<RichBlock, 'content'>): string {
  if (Array.isArray(content)) {
    return (content as { text?: string }[]).map(({ text = '' }) => text).join('');
  }
  const { rows = [] } = (content ?? {}) as { rows?: { cells: RichBlock[] }[] };
  return rows.flatMap(({ cells }) => cells.map(wordsOf)).join('\t');
}

export const words = ({ editor }: Pick<Peer, 'editor'>) => linesIn(editor.document).map(wordsOf);
