import type { DocumentFile } from '../../records/document';

export type Kind = 'image' | 'pdf' | 'word' | 'sheet' | 'page' | 'video' | 'audio' | 'text';

const BY_ENDING: [Kind, RegExp][] = [
  ['image', /\.(?:jpe?g|png|svg|gif|webp|bmp|ico|avif|hei[cf])$/i],
  ['pdf', /\.pdf$/i],
  ['word', /\.docx$/i],
  ['sheet', /\.(?:xls[xm]|[ct]sv)$/i],
  ['page', /\.x?html?$/i],
  ['video', /\.(?:mp4|webm|mov|m4v)$/i],
  ['audio', /\.(?:mp3|wav|m4a|ogg|opus|flac)$/i],
  ['text', /\.(?:txt|md|log|json|xml|ya?ml)$/i],
];

const BY_TYPE: [Kind, RegExp][] = [
  ['image', /^image\//],
  ['pdf', /^application\/pdf/],
  ['word', /^application\/vnd\.openxmlformats-officedocument\.wordprocessingml\.document/],
  [
    'sheet',
    /^(?:text\/(?:csv|tab-separated)|application\/vnd\.(?:openxmlformats-officedocument\.spreadsheetml\.sheet|ms-excel\.sheet))/,
  ],
  ['page', /^(?:text\/html|application\/xhtml)/],
  ['video', /^video\//],
  ['audio', /^audio\//],
  ['text', /^(?:text\/|application\/(?:json|xml))/],
];

export type Named = Partial<Pick<DocumentFile, 'file_name' | 'file_url' | 'mime_type'>>;

const ending = (url = '') => url.replace(/[?#].*$/, '');

/** How a stored file can be shown in the page; null for one that other programs open. */
export function shownAs({ mime_type = '', file_name = '', file_url }: Named): Kind | null {
  const kind = BY_TYPE.find(([, type]) => type.test(mime_type));
  const named = BY_ENDING.find(([, end]) => end.test(file_name) || end.test(ending(file_url)));
  return (kind ?? named)?.[0] ?? null;
}

/** A picture as telephones take it, which few browsers show. */
export const needsImageConversion = ({ mime_type = '', file_name, file_url }: Named): boolean =>
  /^image\/hei[cf]/i.test(mime_type) || /\.hei[cf]$/i.test(ending(file_name || file_url));

/** The name that a file gets on the person's device: with the ending of what is stored. */
export function downloadNameFor({ file_name, file_url }: Named): string {
  const name = file_name || 'archivo';
  const end = /\.[a-z0-9]{1,8}$/i;
  const [stored = ''] = end.exec(ending(file_url)) ?? [];
  // What has none is stored under its whole name.
  const isNamedSo = stored === `.${name.toLowerCase().replace(/[^a-z0-9]/g, '')}`;
  return end.test(name) || isNamedSo ? name : name + stored;
}
