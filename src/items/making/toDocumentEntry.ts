import { FileText } from 'lucide-react';
import { traducir } from '../../i18n';
import type { DocumentFile } from '../../records/document';
import type { AccionDeMenu } from '../../ui/kit';
import { shownAs } from '../storedFile/kinds';
import { formatFileSize, MAX_IMAGES_BYTES } from './uploads';

/** What a stored file can be turned into: a picture into a document with what is written in it. */
export function toDocumentEntry(
  file: DocumentFile,
  convert: (file: DocumentFile) => unknown,
): AccionDeMenu[] {
  if (shownAs(file) !== 'image') return [];
  const isTooLarge = (file.file_size ?? 0) > MAX_IMAGES_BYTES;
  const label = traducir('Documento');
  const max = formatFileSize(MAX_IMAGES_BYTES);
  return [
    {
      Icono: FileText,
      disabled: isTooLarge,
      label: isTooLarge ? traducir('{{label}} (máx {{max}})', { label, max }) : label,
      onClick: () => void convert(file),
    },
  ];
}
