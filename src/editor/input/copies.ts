import { TextSelection } from 'prosemirror-state';
import { textoInline } from '../../records/richContent';
import type { RichEditor } from '../schema';

const PLAIN = 'text/plain';

/**
 * Has plain fields and terminals take what was copied as it reads. The framework gives them Markdown with a break at
 * its end, which runs a command that somebody pastes. `hear` comes before the framework, `mend` after it.
 */
export class Copies {
  /** The selected words, where they lie within one line. */
  private words: string | null = null;

  constructor(private readonly editor: RichEditor) {}

  readonly hear = () => {
    this.words = wordsInLine(this.editor);
  };

  readonly mend = ({ clipboardData, defaultPrevented }: ClipboardEvent) => {
    const copied = defaultPrevented ? clipboardData?.getData(PLAIN) : '';
    if (copied) clipboardData?.setData(PLAIN, this.words ?? copied.replace(/\n+$/, ''));
  };
}

function wordsInLine({ prosemirrorState: { doc, selection } }: RichEditor): string | null {
  const { $from, $to, from, to } = selection;
  if (!(selection instanceof TextSelection) || !$from.sameParent($to)) return null;
  return doc.textBetween(from, to, '\n', ({ type, attrs }) =>
    type.name === 'hardBreak' ? '\n' : textoInline([{ type: type.name, props: attrs }]),
  );
}
