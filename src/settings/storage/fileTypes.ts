import { traducir } from '../../i18n';

const OTHER = '#94a3b8';

const TYPES: Record<string, { label: string; colour: string }> = {
  images: { label: traducir('Imágenes'), colour: '#0070F9' },
  documents: { label: traducir('Documentos'), colour: '#22c55e' },
  video: { label: traducir('Video'), colour: '#f59e0b' },
  audio: { label: traducir('Audio'), colour: '#ec4899' },
  archives: { label: traducir('Archivos'), colour: '#14b8a6' },
  other: { label: traducir('Otros'), colour: OTHER },
};

export const claseDeArchivo = (type: string) => TYPES[type] ?? { label: type, colour: OTHER };
