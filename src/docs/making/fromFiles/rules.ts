import { isMarkdownFile, MAX_IMAGES_BYTES } from '../../../items/making/uploads';

export const MAX_IMAGES_TO_DOCUMENT = 6;

type FileLike = Pick<File, 'name' | 'type' | 'size'>;

/** What can be made of the chosen files. */
export interface Choices {
  bytes: number;
  /** Each becomes a document; else they are attached. */
  areTexts: boolean;
  /** Why they can't be read into a document, if they can't. */
  unreadable: 'notImages' | 'tooMany' | 'tooLarge' | null;
}

export function choicesFor(files: readonly FileLike[]): Choices {
  const bytes = files.reduce((sum, { size }) => sum + size, 0);
  const areImages = files.every(({ type }) => type.startsWith('image/'));
  const tooMuch = files.length > MAX_IMAGES_TO_DOCUMENT ? 'tooMany' : 'tooLarge';
  const fits = files.length <= MAX_IMAGES_TO_DOCUMENT && bytes <= MAX_IMAGES_BYTES;
  return {
    bytes,
    areTexts: files.every(isMarkdownFile),
    unreadable: !areImages ? 'notImages' : fits ? null : tooMuch,
  };
}
