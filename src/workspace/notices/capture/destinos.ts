import { Bookmark, FileText, Image, type LucideIcon } from 'lucide-react';
import { traducir } from '../../../i18n';

export type DestinoDeCaptura = 'clip' | 'archivo' | 'documento';

interface Destino {
  id: DestinoDeCaptura;
  titulo: string;
  detalle: string;
  Icono: LucideIcon;
  /** Needs to know what is written in the picture. */
  leeTexto: boolean;
}

export const DESTINOS_DE_CAPTURA: readonly Destino[] = [
  {
    id: 'clip',
    titulo: traducir('Clip'),
    detalle: traducir('Lo que dice y la captura'),
    Icono: Bookmark,
    leeTexto: true,
  },
  {
    id: 'archivo',
    titulo: traducir('Archivo'),
    detalle: traducir('La imagen, en Archivos'),
    Icono: Image,
    leeTexto: false,
  },
  {
    id: 'documento',
    titulo: traducir('Documento'),
    detalle: traducir('La imagen y el texto, para editar'),
    Icono: FileText,
    leeTexto: true,
  },
];
