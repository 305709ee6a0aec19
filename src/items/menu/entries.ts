import { FolderInput, Trash2 } from 'lucide-react';
import { traducir } from '../../i18n';
import type { AccionDeMenu, Icono } from '../../ui/kit';

/** Entries that the menus of many kinds of items share. */

/** An entry for what a caller can do. What it can't isn't offered. */
export const entrada = (
  run: (() => unknown) | undefined,
  look: Omit<AccionDeMenu, 'onClick'>,
): AccionDeMenu | null => (run ? { ...look, onClick: () => void run() } : null);

interface Destinos<Workspace> {
  /** Opens the choice of a project or organization, such as `abrir` of `useElegirDestino`. */
  alElegirEntidad?: (() => void) | undefined;
  alCarpeta?: (() => void) | undefined;
  workspaces?: readonly Workspace[];
  workspaceActual?: string | null;
  alWorkspace?: ((workspace: Workspace) => void) | undefined;
  etiquetaWorkspace?: string;
}

/** "Mover a…", with a submenu where there is more than one kind of destination. */
export function itemMoverA<Workspace extends { id: string; name?: string }>({
  alElegirEntidad,
  alCarpeta,
  workspaces = [],
  workspaceActual,
  alWorkspace,
  etiquetaWorkspace = traducir('Otro workspace'),
}: Destinos<Workspace>): AccionDeMenu | null {
  const others = alWorkspace ? workspaces.filter(({ id }) => id !== workspaceActual) : [];
  const destinations: AccionDeMenu[] = [
    ...(alElegirEntidad
      ? [{ key: 'entidad', label: traducir('Proyecto u organización…'), onClick: alElegirEntidad }]
      : []),
    ...(alCarpeta
      ? [{ key: 'carpeta', label: traducir('Documento o carpeta…'), onClick: alCarpeta }]
      : []),
    ...(others.length > 0
      ? [
          {
            key: 'workspace',
            label: etiquetaWorkspace,
            submenu: others.map((workspace) => ({
              key: `ws-${workspace.id}`,
              label: workspace.name || 'Workspace',
              onClick: () => alWorkspace?.(workspace),
            })),
          },
        ]
      : []),
  ];
  const [only, ...more] = destinations;
  if (!only) return null;
  const how = more.length > 0 ? { submenu: destinations } : only;
  return {
    ...how,
    key: 'mover',
    label: traducir('Mover a…'),
    Icono: FolderInput,
    grupo: 'mover',
  };
}

interface Borrado {
  alEliminar?: (() => void) | undefined;
  /** What a second entry says that really does it; without it the operation asks by itself. */
  confirmar?: string;
  Icono?: Icono;
}

export function itemEliminar({
  alEliminar,
  confirmar,
  Icono = Trash2,
}: Borrado): AccionDeMenu | null {
  if (!alEliminar) return null;
  const look = { Icono, grupo: 'borrar', peligro: true };
  if (!confirmar) {
    return { ...look, key: 'eliminar', label: traducir('Eliminar…'), onClick: alEliminar };
  }
  return {
    ...look,
    key: 'eliminar',
    label: traducir('Eliminar'),
    submenu: [{ ...look, key: 'eliminarSeguro', label: confirmar, onClick: alEliminar }],
  };
}
