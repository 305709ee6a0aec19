import type { DocumentFile } from '../../records/document';

type Kind = 'image' | 'pdf' | 'page' | 'video' | 'audio' | 'text';

const BY_ENDING: [Kind, RegExp][] = [
  ['image', /\.(?:jpe?g|png|svg|gif|webp|bmp|avif)$/i],
  ['pdf', /\.pdf$/i],
  ['page', /\.html?$/i],
  ['video', /\.(?:mp4|webm|mov|m4v)$/i],
  ['audio', /\.(?:mp3|wav|m4a|ogg|opus|flac)$/i],
  ['text', /\.(?:txt|csv|log|json|xml|ya?ml)$/i],
];

const BY_TYPE: [Kind, RegExp][] = [
  ['image', /^image\/(?!hei)/],
  ['pdf', /^application\/pdf/],
  ['page', /^text\/html/],
  ['video', /^video\//],
  ['audio', /^audio\//],
  ['text', /^(?:text\/|application\/(?:json|xml))/],
];

type Named = Partial<Pick<DocumentFile, 'file_name' | 'file_url' | 'mime_type'>>;

const ending = (url = '') => url.replace(/[?#].*$/, '');

/** How a stored file can be shown in the page; null for one that other programs open. */
export function shownAs({ mime_type = '', file_name = '', file_url }: Named): Kind | null {
  const kind = BY_TYPE.find(([, type]) => type.test(mime_type));
  const named = BY_ENDING.find(([, end]) => end.test(file_name) || end.test(ending(file_url)));
  return (kind ?? named)?.[0] ?? null;
}

/** The name that a file gets on the person's device: with the ending of what is stored. */
export function downloadNameFor({ file_name, file_url }: Named): string {
  const name = file_name || 'archivo';
  const end = /\.[a-z0-9]{1,8}$/i;
  return end.test(name) ? name : name + (end.exec(ending(file_url))?.[0] ?? '');
}
