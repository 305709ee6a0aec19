import { mergeBlocks, namedAs } from '../../records/mergeContents';
import type { Bloque } from '../../records/richContent';
import { isEmptyLine } from '../input/insertBlocks';
import type { PartialRichBlock, RichBlock, RichEditor } from '../schema';
import { asStored } from '../together/sharedBlocks';
import { changeText } from './changeText';

/**
 * Puts an earlier text in the place of the one that somebody has `seen`. Lines that stand in both are the same ones,
 * so that whoever writes there goes on in them, and what was written since that look stays. Fails where the earlier text
 * can't be read.
 */
export function goBackTo(editor: RichEditor, earlier: string, seen: readonly RichBlock[]): void {
  const now = editor.document as Bloque[];
  const before = [...seen] as Bloque[];
  // Under its own name, or it would take the place of a line that goes.
  const last = before.at(-1);
  const end = isEmptyLine(last as PartialRichBlock) ? last : undefined;
  const wanted = [...namedAs(asStored(earlier), before), end ?? { type: 'paragraph' }];
  const isAsSeen = JSON.stringify(now) === JSON.stringify(before);
  const blocks = isAsSeen ? wanted : mergeBlocks(now, before, wanted);
  changeText(editor, blocks as PartialRichBlock[], { canUndo: true });
}
