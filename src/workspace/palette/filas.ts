import type { RowId } from '../../backend/events';
import { traducir } from '../../i18n';
import type { DocumentFile } from '../../records/document';
import type { KnowledgeEntity } from '../../records/entity';
import type { NamedTask } from '../../records/search';
import type { SeccionConBusqueda } from '../../ui/kit';
import type { Seccion } from '../types';
import type { IconoDeFila } from './iconos';

/** What a row of the palette stands for. The workspace screen opens or creates it. */
export type FilaDePaleta = Aspecto &
  (
    | { kind: 'doc' | 'recap' | 'canvas' | 'clip'; id: RowId; title: string }
    | { kind: 'file'; id: RowId; title: string; archivo: DocumentFile }
    | { kind: 'task'; id: RowId; title: string; tarea: NamedTask }
    /** Somebody or something of the atlas, which opens it by name. */
    | { kind: 'person'; id: RowId; name: string }
    /** The id is the day, such as "2026-03-09". */
    | { kind: 'note'; id: string; title: string }
    | { kind: 'nav'; id: string; title: string; target: DestinoDeNavegacion }
    | { kind: 'nav'; id: string; title: string; target: 'cuenta' | 'ajustes'; tab: string }
    | {
        kind: 'create';
        id: string;
        title: string;
        text: string;
        action: 'daily' | 'task' | 'doc';
        /** What the new task is about. */
        entidad?: KnowledgeEntity;
      }
    /** Opens a section with `texto` in its search: `buscarEnSeccion(destinoPantalla, texto)`. */
    | {
        kind: 'vertodas';
        id: string;
        total: number;
        destinoPantalla: SeccionConBusqueda;
        texto: string;
      }
  );

/** A section of the screen, or one of the views that "status" has. */
type DestinoDeNavegacion = 'atlas' | 'vos' | 'digest' | 'recaps' | Seccion;

export type FilaDeTarea = Extract<FilaDePaleta, { kind: 'task' }>;
export type FilaDeCrear = Extract<FilaDePaleta, { kind: 'create' }>;

interface Aspecto {
  icono: IconoDeFila;
  subtitle?: string;
  /** A short text at the right. */
  destino?: string;
}

/** Tells a row from every other one of the list. */
export const claveDeFila = ({ kind, id }: FilaDePaleta): string => `${kind}:${id}`;

/** The title of a row. */
export function rotuloDeFila(fila: FilaDePaleta): string {
  switch (fila.kind) {
    case 'person':
      return fila.name;
    case 'vertodas':
      // Tasks are also found there by what they are about.
      if (fila.destinoPantalla === 'tasks') return traducir('Ver todas');
      return traducir('Ver todas ({{n}})', { n: fila.total });
    default:
      return fila.title;
  }
}
