import { TextSelection } from 'prosemirror-state';
import { isAssetAddress } from '../../backend/assets';
import { textoInline } from '../../records/richContent';
import { htmlToElement } from '../htmlToElement';
import type { RichEditor } from '../schema';

const PLAIN = 'text/plain';
const HTML = 'text/html';
/** Pixels. A letter needs no more of a photo. */
const WIDEST = 1600;

/**
 * Has plain fields and terminals take what was copied as it reads. The framework gives them Markdown with a break at
 * its end, which runs a command that somebody pastes. `hear` comes before the framework, `mend` after it.
 */
export class Copies {
  /** The selected words, where they lie within one line. */
  private words: string | null = null;
  /** What is cut has left the page when its copy is mended. */
  private shown: HTMLImageElement[] = [];

  constructor(private readonly editor: RichEditor) {}

  readonly hear = () => {
    this.words = wordsInLine(this.editor);
    this.shown = [...(this.editor.domElement?.querySelectorAll('img') ?? [])];
  };

  readonly mend = ({ clipboardData, defaultPrevented }: ClipboardEvent) => {
    const copied = defaultPrevented ? clipboardData?.getData(PLAIN) : '';
    if (copied) clipboardData?.setData(PLAIN, this.words ?? copied.replace(/\n+$/, ''));
    const html = defaultPrevented ? clipboardData?.getData(HTML) : '';
    if (html?.includes('<img')) clipboardData?.setData(HTML, this.withPictures(html));
  };

  /** Other programs can't open what is stored here: they get each picture as the page shows it. */
  private withPictures(html: string): string {
    const copied = htmlToElement(html);
    for (const picture of copied.querySelectorAll('img')) {
      const address = picture.getAttribute('src') ?? '';
      const name = address.split('/').at(-1) ?? '';
      const drawn = isAssetAddress(address) && this.shown.find(({ src }) => src.includes(name));
      if (drawn && drawn.naturalWidth > 0) picture.setAttribute('src', dataOf(drawn, name));
    }
    return copied.innerHTML;
  }
}

function dataOf(picture: HTMLImageElement, name: string): string {
  const canvas = document.createElement('canvas');
  const scale = Math.min(1, WIDEST / picture.naturalWidth);
  canvas.width = Math.round(picture.naturalWidth * scale);
  canvas.height = Math.round(picture.naturalHeight * scale);
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  // As PNG, photos would be twenty times as large.
  return canvas.toDataURL(/\.jpe?g$/i.test(name) ? 'image/jpeg' : 'image/png');
}

function wordsInLine({ prosemirrorState: { doc, selection } }: RichEditor): string | null {
  const { $from, $to, from, to } = selection;
  if (!(selection instanceof TextSelection) || !$from.sameParent($to)) return null;
  return doc.textBetween(from, to, '\n', ({ type, attrs }) =>
    type.name === 'hardBreak' ? '\n' : textoInline([{ type: type.name, props: attrs }]),
  );
}
