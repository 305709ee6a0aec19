import {
  AppWindow,
  AudioLines,
  Bookmark,
  FileText,
  type LucideIcon,
  Paperclip,
  Shapes,
} from 'lucide-react';
import type { TipoDeItem } from './folder';

/** How each kind of item looks in the tree and on its tab. */
export const LOOKS: Record<TipoDeItem, { Icono: LucideIcon; color: string }> = {
  document: { Icono: FileText, color: 'var(--blue)' },
  recap: { Icono: AudioLines, color: 'var(--red)' },
  canvas: { Icono: Shapes, color: 'var(--purple)' },
  clip: { Icono: Bookmark, color: 'var(--orange)' },
  file: { Icono: Paperclip, color: 'var(--text-secondary)' },
  artifact: { Icono: AppWindow, color: 'var(--green)' },
};
