import type { RichTextEditorHandle } from '../../../editor';
import { changeOfText } from '../../../records/textChange';
import { linkPersonName } from '../../summaryText/personName';

/** Writes somebody's whole name wherever the text has the short one. All else that was written stays. */
export function renameInText(editor: RichTextEditorHandle, rawName: string, fullName: string) {
  const changes: { from: number; to: number; text: string }[] = [];
  editor.prosemirrorState.doc.descendants((node, position) => {
    if (!node.text) return;
    const renamed = linkPersonName(node.text, rawName, fullName);
    if (renamed === node.text) return;
    const { at, removed, inserted } = changeOfText(node.text, renamed);
    const from = position + at;
    changes.push({ from, to: from + removed, text: inserted });
  });
  editor.transact((change) => {
    for (const { from, to, text } of changes.toReversed()) change.insertText(text, from, to);
  });
}
