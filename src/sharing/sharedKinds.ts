import { AppWindow, AudioLines, FileText, Kanban, type LucideIcon, UserRound } from 'lucide-react';
import { traducir } from '../i18n';

export type ClaseDeCompartido = 'atlas' | 'document' | 'meeting' | 'board' | 'artifact';

/** What one item that was shared is called. */
export const CLASES_DE_COMPARTIDO: Record<
  ClaseDeCompartido,
  { rotulo: string; Icono: LucideIcon }
> = {
  atlas: { rotulo: traducir('Persona del Atlas'), Icono: UserRound },
  document: { rotulo: traducir('Documento'), Icono: FileText },
  meeting: { rotulo: traducir('Recap'), Icono: AudioLines },
  board: { rotulo: traducir('Tablero'), Icono: Kanban },
  artifact: { rotulo: traducir('Artefacto'), Icono: AppWindow },
};

/** The groups of what others share with a person. */
export const RECURSOS_COMPARTIDOS: readonly {
  recurso: ClaseDeCompartido;
  titulo: string;
  ayuda?: string;
}[] = [
  {
    recurso: 'document',
    titulo: traducir('Documentos'),
    ayuda: traducir(
      'Con su árbol, si te lo compartieron así: sub-documentos, canvas, recaps, archivos y clips.',
    ),
  },
  { recurso: 'meeting', titulo: traducir('Recaps') },
  {
    recurso: 'board',
    titulo: traducir('Tableros'),
    ayuda: traducir('Se abren desde Tareas, en el espacio donde los pusiste.'),
  },
];
