import type { Email } from 'postal-mime';
import { DOCUMENT } from '../limits';

const NAMED = /\bsrc\s*=\s*(?:"cid:([^"]*)"|'cid:([^']*)')/gi;
const PICTURE = /^image\/[\w.+-]+$/;

/**
 * The HTML of a mail that was read with base64 attachments, with its pictures in it: they come beside it, and stand
 * in it by name. One that many places name is there as often as there is room for it.
 */
export function withPictures({ html, attachments }: Pick<Email, 'html' | 'attachments'>) {
  const pictures = new Map(
    attachments
      .filter(({ mimeType, contentId }) => contentId && PICTURE.test(mimeType))
      .map((picture) => [nameOf(picture.contentId ?? ''), picture]),
  );
  let room = DOCUMENT - (html?.length ?? 0);
  return html?.replace(NAMED, (all, one?: string, two?: string) => {
    const picture = pictures.get(nameOf(one ?? two ?? ''));
    if (!picture) return all;
    const address = `data:${picture.mimeType};base64,${picture.content}`;
    room -= address.length;
    return room > 0 ? `src="${address}"` : all;
  });
}

/** In the text it may be written as in an address, and beside it between brackets. */
const nameOf = (id: string) => {
  const name = id.trim().replace(/^<|>$/g, '');
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
};
