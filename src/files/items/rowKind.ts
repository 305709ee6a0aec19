import { traducir } from '../../i18n';
import type { TipoDeItem } from '../../items/folder';
import type { Named } from '../../items/storedFile/kinds';
import { diagramFileKind } from '../../records/diagramFile';
import type { FilesItem } from './items';

/** What a stored file counts as. */
type FileKind = 'pdf' | 'imagen' | 'audio' | 'video' | 'planilla' | 'texto' | 'otro';
export type RowKind = Exclude<TipoDeItem, 'file'> | FileKind;

/** The kinds in the order of their filters. */
export const KIND_FILTERS: { kind: RowKind; label: () => string }[] = [
  { kind: 'document', label: () => traducir('Docs') },
  { kind: 'recap', label: () => traducir('Recaps') },
  { kind: 'canvas', label: () => traducir('Canvas') },
  { kind: 'artifact', label: () => traducir('Artefactos') },
  { kind: 'clip', label: () => traducir('Clips') },
  { kind: 'pdf', label: () => 'PDF' },
  { kind: 'imagen', label: () => traducir('Imágenes') },
  { kind: 'audio', label: () => traducir('Audio') },
  { kind: 'video', label: () => traducir('Video') },
  { kind: 'texto', label: () => traducir('Documentos') },
  { kind: 'planilla', label: () => traducir('Planillas') },
  { kind: 'otro', label: () => traducir('Otros') },
];

export const rowKind = (item: FilesItem): RowKind =>
  item.type === 'file' ? fileKind(item.record) : item.type;

const RULES: [FileKind, type: RegExp, ending: RegExp][] = [
  ['pdf', /^application\/pdf$/, /^pdf$/],
  ['imagen', /^image\//, /^(?:jpe?g|png|gif|webp|svg|bmp|ico|avif|hei[cf])$/],
  ['audio', /^audio\//, /^(?:mp3|wav|ogg|m4a|aac|flac|opus)$/],
  ['video', /^video\//, /^(?:mp4|webm|mov|mkv|avi)$/],
  ['planilla', /spreadsheet|ms-excel|text\/csv/, /^(?:xls[xmb]?|ods|csv|numbers)$/],
  [
    'texto',
    /wordprocessing|msword|presentation|powerpoint|opendocument\.text|\/rtf/,
    /^(?:docx?|odt|rtf|txt|md|pptx?|odp|key|pages)$/,
  ],
];

/** The ending in small letters; the whole name where it has none. */
const endingOf = (name = '') => name.slice(name.lastIndexOf('.') + 1).toLowerCase();

function fileKind({ mime_type = '', file_name }: Named): FileKind | 'canvas' {
  if (isScene(file_name)) return 'canvas';
  const ending = endingOf(file_name);
  return RULES.find(([, type, end]) => type.test(mime_type) || end.test(ending))?.[0] ?? 'otro';
}

const isScene = (name = '') => diagramFileKind(name) === 'scene';

const MEDIA = /^(?:mp3|wav|ogg|m4a|mp4|webm|mov|aac|flac)$/;

/** The sections that take a stored file. */
export const fileCapabilities = ({ mime_type = '', file_name }: Named) => ({
  canOpenInCanvas: isScene(file_name),
  canOpenInRecap: /^(?:audio|video)\//.test(mime_type) || MEDIA.test(endingOf(file_name)),
});
