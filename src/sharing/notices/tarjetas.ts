import type { RowId } from '../../backend/events';
import { entreComillas, traducir } from '../../i18n';
import type { NotificationPrefs } from '../../records/profile';
import type { Permission } from '../../records/sharing';

export type ClaseDeTarjeta = 'task' | 'doc' | 'recap' | 'mailclip' | 'link' | 'board' | 'aviso';

/** The events of a person's channel that have a card of their own; every other one is a notice. */
const CLASES: ReadonlyMap<string, ClaseDeTarjeta> = new Map([
  ['task-created', 'task'],
  ['doc-shared', 'doc'],
  ['recap-shared', 'recap'],
  ['mail-clip-received', 'mailclip'],
  ['link-invite', 'link'],
  ['board-shared', 'board'],
]);
export const claseDeEvento = (event: string) => CLASES.get(event);

/** What push messages show by themselves, where they reach the device. */
export const AVISOS_POR_PUSH: ReadonlySet<string> = new Set([
  ...['reminder', 'calendar_event', 'digest'],
  ...['integracion_caida', 'recap_ready'],
]);

/** What the server says with an event: of these fields, those that concern its kind. */
export interface Noticia {
  id?: string;
  name?: string;
  nombre?: string;
  title?: string;
  person?: string;
  /** Who shares it. */
  de?: string;
  permission?: Permission;
  workspaceId?: string;
  workspace_id?: string;
  taskId?: RowId;
  document_id?: RowId;
  meeting_id?: RowId;
  clip_id?: RowId;
  board_id?: string;
  aviso?: { titulo?: string; cuerpo?: string };
  /** Where a notice leads. */
  url?: string;
  /** A push message told the person already, on one device at least. */
  por_push?: boolean;
}

export interface NotificacionDeUsuario extends Noticia {
  id: string;
  kind: ClaseDeTarjeta;
  /** The workspace of a task that isn't in the selected one. */
  deOtroWs: string | null;
  placing: boolean;
  /** The workspace it was put in. */
  placedIn: Espacio | null;
}

export interface Espacio {
  id: string;
  name: string;
}

const SEGUNDOS = { doc: 16, recap: 16, mailclip: 16, board: 16, task: 9, link: 9, aviso: 9 };
export const duracionDe = ({ kind }: NotificacionDeUsuario): number => SEGUNDOS[kind] * 1000;

/** Whether the person has switched this kind off. */
export const estaCallada = (kind: ClaseDeTarjeta, { tasks, shares }: NotificationPrefs): boolean =>
  (kind === 'task' ? tasks : shares) === false;

/** What of a card can be put into a workspace, if anything. */
export function ubicableDe(card: NotificacionDeUsuario): RowId | undefined {
  switch (card.kind) {
    case 'board':
      return card.board_id;
    case 'recap':
      return card.meeting_id;
    case 'mailclip':
      return card.clip_id;
    case 'doc':
      return card.document_id;
    default:
      return undefined;
  }
}

interface Textos {
  etiqueta: string;
  titulo: string;
  detalle: string;
  /** The same, outside of the page. */
  sistema: { titulo: string; cuerpo: string };
}

export function textosDe(card: NotificacionDeUsuario): Textos {
  const { name, nombre, title, person, de, permission, deOtroWs, aviso } = card;
  const deQuien = de ? `${traducir('De {{de}}', { de })} · ` : '';
  const permiso =
    deQuien +
    (permission === 'view'
      ? traducir('Podés verlo (solo lectura)')
      : traducir('Podés editarlo con quien te lo compartió'));
  switch (card.kind) {
    case 'doc':
      return compartido(
        traducir('TE COMPARTIERON UN DOCUMENTO'),
        traducir('Te compartieron un documento'),
        name || traducir('Documento'),
        permiso,
      );
    case 'recap':
      return compartido(
        traducir('TE COMPARTIERON UN RECAP'),
        traducir('Te compartieron un recap'),
        name || traducir('Recap'),
        permiso,
      );
    case 'mailclip':
      return compartido(
        traducir('TE LLEGÓ UN CLIP POR MAIL'),
        traducir('Te llegó un clip por mail'),
        name || traducir('Clip'),
        traducir('No supimos a qué espacio va — elegí uno o lo dejás donde cayó'),
      );
    case 'board':
      return compartido(
        traducir('TE COMPARTIERON UN TABLERO'),
        traducir('Te compartieron un tablero'),
        nombre || traducir('Tablero'),
        deQuien +
          traducir(
            'Elegí en qué espacio tuyo lo ponemos: vas a ver las tareas de ese tablero, y sólo ésas',
          ),
      );
    case 'link':
      return {
        etiqueta: traducir('TE VINCULARON A UNA PERSONA'),
        titulo: entreComillas(name || traducir('persona')),
        detalle: traducir('Aceptá para ver sus tareas y documentos'),
        sistema: {
          titulo: traducir('Te vincularon a una persona'),
          cuerpo: name
            ? traducir('«{{name}}» — aceptá para ver sus tareas/documentos', { name })
            : traducir('Aceptá la invitación'),
        },
      };
    case 'task': {
      const titulo = title || traducir('Tarea');
      const nueva = traducir('Nueva tarea para vos');
      return {
        etiqueta: traducir('NUEVA TAREA PARA VOS'),
        titulo,
        detalle: [
          deOtroWs && `${traducir('en')} ${entreComillas(deOtroWs)}`,
          person && traducir('asociada a «{{person}}»', { person }),
        ]
          .filter(Boolean)
          .join(' · '),
        sistema: { titulo: deOtroWs ? `${nueva} · ${deOtroWs}` : nueva, cuerpo: titulo },
      };
    }
    case 'aviso': {
      const { titulo = '', cuerpo = '' } = aviso ?? {};
      return {
        etiqueta: traducir('AVISO'),
        titulo,
        detalle: cuerpo,
        sistema: { titulo, cuerpo },
      };
    }
  }
}

const compartido = (
  etiqueta: string,
  anuncio: string,
  titulo: string,
  detalle: string,
): Textos => ({ etiqueta, titulo, detalle, sistema: { titulo: anuncio, cuerpo: titulo } });
