import * as Y from 'yjs';
import { wordUnderWay } from '../../platform/wordUnderWay';
import { SHARED_TEXT } from '../../records/coediting';
import { withBothChanges } from '../../records/sharedTranscript';
import { changeOfText } from '../../records/textChange';
import { type SharedItem, SharedText } from './SharedText';
import { userOf } from './user';

/** Marks the changes of the one who has the text in front of them. */
export const LOCAL = 'local';

export interface RemoteCursor {
  clientId: number;
  index: number;
  name: string;
  color: string;
}

/** A plain text that is open together with others. The server itself begins it from what is stored. */
export class SharedTranscript extends SharedText {
  readonly text = this.doc.getText(SHARED_TEXT);
  /** What was written before the shared text was there, and what it was written over. */
  private early: { base: string; text: string } | null = null;

  constructor(item: SharedItem) {
    super(new Y.Doc(), item);
    this.provider.whenFree = (change) => {
      const word = wordUnderWay();
      if (word) void word.then(change);
      else change();
    };
  }

  protected async beginState(): Promise<boolean> {
    return false;
  }

  protected override prepare(): boolean {
    const { early } = this;
    this.early = null;
    if (early) this.become(withBothChanges(early.base, this.text.toString(), early.text), null);
    return true;
  }

  /** The person's own text; `before` is what stood there until now. */
  write(text: string, before: string) {
    if (this.getView().phase === 'open') this.become(text, LOCAL);
    else this.early = { base: this.early?.base ?? before, text };
  }

  /** Others hear of the stretch that differs alone. */
  private become(text: string, origin: typeof LOCAL | null) {
    const { at, removed, inserted } = changeOfText(this.text.toString(), text);
    this.doc.transact(() => {
      if (removed) this.text.delete(at, removed);
      if (inserted) this.text.insert(at, inserted);
    }, origin);
  }

  pointAt(index: number) {
    this.provider.awareness.setLocalStateField('textCursor', { index });
  }

  /** Where the others' cursors stand. */
  cursors(): RemoteCursor[] {
    return [...this.provider.awareness.getStates()].flatMap(([clientId, { user, textCursor }]) => {
      const index = textCursor?.index;
      if (clientId === this.doc.clientID || typeof index !== 'number') return [];
      return { clientId, index, ...userOf({ user }) };
    });
  }
}
