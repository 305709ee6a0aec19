import { createExtension } from '@blocknote/core';
import type { MarkType, ResolvedPos } from 'prosemirror-model';
import { Plugin, Selection } from 'prosemirror-state';
import type { RichEditor } from '../schema';
import { isOwn, writes } from './undoSteps';

/**
 * The comma or full stop behind an address that is typed is no part of it. The framework takes the one into the link,
 * and makes none before the other.
 */
export const typedLinks = createExtension(({ editor: framework }) => {
  const editor = framework as unknown as RichEditor;
  let find: LinkFinder | undefined;
  return {
    key: 'typedLinks',
    runsBefore: ['link'],
    prosemirrorPlugins: [
      new Plugin({
        appendTransaction(changes, _, { doc, schema, selection, tr }) {
          const isTyped = changes.some((change) => isOwn(change) && change.steps.some(writes));
          const $end = isTyped && endOfWord(selection);
          if (!$end || $end.parent.type.spec.code) return null;
          const before = $end.parent.textBetween(0, $end.parentOffset, '', ' ');
          const word = before.split(/\s/).at(-1) ?? '';
          if (!/.[.,;:!?"')\]]$/.test(word)) return null;
          find ??= linkFinder(editor);
          const [link] = find(word) ?? [];
          if (!link) return null;
          const from = $end.pos - word.length + link.index;
          const to = from + link.text.length;
          const marks = schema.marks as Record<'link' | 'code', MarkType>;
          const isOther = [marks.link, marks.code].some((mark) => doc.rangeHasMark(from, to, mark));
          return isOther ? null : tr.addMark(from, to, marks.link.create(link.data));
        },
      }),
    ],
  };
});

/** Where the word ends that a blank or a new line has just ended. */
function endOfWord({ $from, empty }: Selection): ResolvedPos | null {
  const { doc, parent, parentOffset, pos } = $from;
  if (!empty || !parent.isTextblock) return null;
  if (parentOffset === 0) return Selection.near(doc.resolve($from.before()), -1).$head;
  return doc.textBetween(pos - 1, pos, '', '·').trim() ? null : doc.resolve(pos - 1);
}

type LinkFinder = (text: string) => { index: number; text: string; data?: object }[] | undefined;

/** The framework's own for what is pasted: there it leaves out the signs around an address. */
function linkFinder({ _tiptapEditor: { extensionManager } }: RichEditor): LinkFinder {
  const link = extensionManager.extensions.find(({ name }) => name === 'link');
  const config = link?.config as { addPasteRules?: () => { find: LinkFinder }[] } | undefined;
  return config?.addPasteRules?.call(link)[0]?.find ?? (() => undefined);
}

/** What other programs and this one may be asked to open. */
const KNOWN = /^(?:https?|ftps?|mailto|tel|callto|sms|cid|xmpp):/i;
const ANY = /^[a-z][a-z0-9+.-]*:/i;

/** Endings of files that are also those of countries and the like. "informe.py" isn't in Paraguay, but "diario.com.py" is. */
const FILE =
  /^(?!www\.|.*\.(?:com|org|net|edu|gov|gob|mil|coop|co)\.)[^/:@?#]+\.(?:md|mov|py|rs|sh|zip)$/i;

/** Whether an address, as it is written or stored, is one that a text may lead to. */
export function isLink(address: string | null): boolean {
  // Browsers pass over blanks and control characters in it.
  const read = [...(address ?? '')].filter((sign) => sign > ' ' && sign.trim()).join('');
  return !FILE.test(read) && (KNOWN.test(read) || !ANY.test(read));
}
