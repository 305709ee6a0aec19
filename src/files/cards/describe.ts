import {
  Archive,
  File,
  FileCode,
  FileText,
  Image,
  type LucideIcon,
  Music,
  Video,
} from 'lucide-react';
import { fechaCorta, traducir } from '../../i18n';
import { lookOfArtifact, originOf } from '../../items/artifact';
import { clipSourceLabel } from '../../items/clip/texts';
import { LOOKS } from '../../items/looks';
import { formatFileSize } from '../../items/making/uploads';
import type { Meeting } from '../../records/meeting';
import type { RecapPart } from '../contexts';
import { type FilesItem, nameOf } from '../items/items';

const FILE_ICONS: [RegExp, LucideIcon][] = [
  [/^image\//, Image],
  [/^video\//, Video],
  [/^audio\//, Music],
  [/zip|archive|tar/, Archive],
  [/pdf|text|doc|word/, FileText],
  [/json|xml|html|css|script/, FileCode],
];

const iconForMime = (type = ''): LucideIcon =>
  FILE_ICONS.find(([kind]) => kind.test(type))?.[1] ?? File;

/** How an item looks on its card. */
export function describe(item: FilesItem, part?: RecapPart) {
  const untitled = nameOf(item) || traducir('Sin título');
  const look = LOOKS[item.type];
  switch (item.type) {
    case 'document':
      return { ...look, title: `${untitled}.md`, detail: traducir('Contenido del documento') };
    case 'canvas':
      return { ...look, title: untitled, detail: 'Canvas' };
    case 'recap': {
      const isSummary = part === 'summary';
      const title = `${untitled} — ${isSummary ? traducir('Resumen') : traducir('Transcript')}`;
      const what = isSummary ? traducir('Resumen') : captureOf(item.record);
      return { ...look, title, detail: `Recap · ${what}` };
    }
    case 'artifact': {
      const { etiqueta } = originOf(item.record.origen);
      const detail = `${traducir('Artefacto')} · ${etiqueta} · v${item.record.version_actual}`;
      return { ...lookOfArtifact(item.record), title: untitled, detail };
    }
    case 'clip':
      return { ...look, title: untitled, detail: `Clip · ${clipSourceLabel(item.record)}` };
    case 'file': {
      const { file_size, created_at, mime_type } = item.record;
      const date = created_at && fechaCorta(created_at);
      const detail = [formatFileSize(file_size), date].filter(Boolean).join(' · ');
      return { ...look, Icono: iconForMime(mime_type), title: untitled, detail };
    }
  }
}

const captureOf = ({ has_screen_captures }: Meeting): string =>
  has_screen_captures ? traducir('Transcripción + Screen Comprensión') : traducir('Transcripción');
