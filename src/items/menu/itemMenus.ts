import {
  CalendarDays,
  ClipboardPaste,
  Copy,
  CopyPlus,
  Download,
  Pencil,
  Plus,
  RefreshCw,
  Share2,
  SquareArrowOutUpRight,
  SquareCheck,
} from 'lucide-react';
import { traducir } from '../../i18n';
import type { Meeting } from '../../records/meeting';
import type { AccionDeMenu } from '../../ui/kit';
import type { EntidadElegida } from '../move/useElegirDestino';
import { entrada, itemEliminar, itemMoverA } from './entries';

type Workspace = { id: string; name?: string };
type Ids = readonly (number | string | null | undefined)[];

/** A recap as a list shows it. */
export type FilaDeRecap = Pick<Meeting, 'id' | 'name' | 'workspace_id' | 'parent_document_id'> &
  Partial<Pick<Meeting, 'date' | 'created_at' | 'shared' | 'shared_permission'>> & {
    entities?: { id: number | string; type: string; name: string }[];
    /** A change of it is being saved. */
    guardando?: boolean;
  };

/** What a caller can do with an item. What it leaves out isn't offered. */
export interface ManejadoresDeItem {
  abrir?: () => unknown;
  seleccionar?: () => unknown;
  verEnCalendario?: () => unknown;
  renombrar?: () => unknown;
  descargar?: () => unknown;
  moverAEntidad?: (entidad: EntidadElegida) => unknown;
  moverACarpeta?: () => unknown;
  moverAWorkspace?: (workspace: Workspace) => unknown;
  compartir?: () => unknown;
  copiar?: () => unknown;
  duplicar?: () => unknown;
  pegar?: () => unknown;
  eliminar?: () => unknown;
}

interface DatosDeMover {
  on: ManejadoresDeItem;
  /** Opens the choice of a project or organization, such as `abrir` of `useElegirDestino`. */
  elegirEntidad?: (pedido: { yaEn: Ids; alElegir: (entidad: EntidadElegida) => void }) => void;
  /** The entities that it belongs to already. */
  yaEn?: Ids;
  workspaces?: readonly Workspace[];
  workspaceActual?: string | null;
  etiquetaWorkspace?: string;
}

/** The entries of a recap's menu, in the groups "abrir", "editar" and "borrar". */
export function recapMenuItems({
  recap,
  seleccionado = false,
  ...datos
}: DatosDeMover & { recap: FilaDeRecap; seleccionado?: boolean }): (AccionDeMenu | null)[] {
  const { on, yaEn = recap.entities?.map(({ id }) => id) } = datos;
  const hasTime = Boolean(recap.created_at || recap.date);
  return [
    abrir(on),
    entrada(on.seleccionar, {
      key: 'seleccionar',
      grupo: 'abrir',
      Icono: SquareCheck,
      activo: seleccionado,
      label: seleccionado ? traducir('Quitar de la selección') : traducir('Seleccionar'),
    }),
    entrada(hasTime ? on.verEnCalendario : undefined, {
      key: 'calendario',
      grupo: 'abrir',
      Icono: CalendarDays,
      label: traducir('Ver en el calendario'),
    }),
    renombrar(on),
    mover({ ...datos, yaEn }),
    entrada(on.compartir, {
      key: 'compartir',
      label: traducir('Compartir'),
      grupo: 'editar',
      Icono: Share2,
    }),
    entrada(on.copiar, { key: 'copiar', label: traducir('Copiar'), grupo: 'editar', Icono: Copy }),
    itemEliminar({ alEliminar: on.eliminar && (() => void on.eliminar?.()) }),
  ];
}

interface DatosDeDocumento extends DatosDeMover {
  /** What can be made in it, and what it can be turned into. */
  crearNuevo?: readonly AccionDeMenu[];
  convertir?: readonly AccionDeMenu[];
  etiquetaCopiar?: string;
  etiquetaPegar?: string;
  puedePegar?: boolean;
}

/**
 * The entries of the menu of a document, or of anything else in the tree, in the groups "abrir",
 * "editar", "crear" and "borrar".
 */
export function documentMenuItems({
  crearNuevo = [],
  convertir = [],
  etiquetaCopiar = traducir('Copiar'),
  etiquetaPegar = traducir('Pegar como hijo'),
  puedePegar = true,
  ...datos
}: DatosDeDocumento): (AccionDeMenu | null)[] {
  const { on } = datos;
  const submenu = (entries: readonly AccionDeMenu[], look: Omit<AccionDeMenu, 'submenu'>) =>
    entries.length > 0 ? { ...look, grupo: 'crear', submenu: entries } : null;
  return [
    abrir(on),
    entrada(on.descargar, {
      key: 'descargar',
      label: traducir('Descargar'),
      grupo: 'abrir',
      Icono: Download,
    }),
    renombrar(on),
    mover(datos),
    submenu(crearNuevo, { key: 'crear', label: traducir('Crear nuevo'), Icono: Plus }),
    submenu(convertir, { key: 'convertir', label: traducir('Convertir a'), Icono: RefreshCw }),
    entrada(on.duplicar, {
      key: 'duplicar',
      label: traducir('Duplicar'),
      grupo: 'crear',
      Icono: CopyPlus,
    }),
    entrada(on.copiar, { key: 'copiar', label: etiquetaCopiar, grupo: 'crear', Icono: Copy }),
    entrada(on.pegar, {
      key: 'pegar',
      label: etiquetaPegar,
      grupo: 'crear',
      Icono: ClipboardPaste,
      disabled: !puedePegar,
    }),
    itemEliminar({ alEliminar: on.eliminar && (() => void on.eliminar?.()) }),
  ];
}

const abrir = (on: ManejadoresDeItem) =>
  entrada(on.abrir, {
    key: 'abrir',
    label: traducir('Abrir'),
    grupo: 'abrir',
    Icono: SquareArrowOutUpRight,
  });

const renombrar = (on: ManejadoresDeItem) =>
  entrada(on.renombrar, {
    key: 'renombrar',
    label: traducir('Renombrar'),
    grupo: 'editar',
    Icono: Pencil,
  });

function mover({
  on,
  elegirEntidad,
  yaEn = [],
  workspaces,
  workspaceActual,
  etiquetaWorkspace,
}: DatosDeMover): AccionDeMenu | null {
  const { moverAEntidad, moverACarpeta, moverAWorkspace } = on;
  const entry = itemMoverA({
    workspaces,
    workspaceActual,
    etiquetaWorkspace,
    alElegirEntidad:
      elegirEntidad && moverAEntidad
        ? () => elegirEntidad({ yaEn, alElegir: (entidad) => void moverAEntidad(entidad) })
        : undefined,
    alCarpeta: moverACarpeta && (() => void moverACarpeta()),
    alWorkspace: moverAWorkspace && ((workspace) => void moverAWorkspace(workspace)),
  });
  return entry && { ...entry, grupo: 'editar' };
}
