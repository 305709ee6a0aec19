import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { boardIdOf, createTask, isBoardWorkspaceKey } from '../../backend/calls/tasks';
import { traducir } from '../../i18n';
import { DIMENSION_DE_VISTA, type Recorte, type VistaDeTareas } from '../../records/board';
import {
  type EstadoDeTarea,
  fechaDeUrgencia,
  type RelatedEntities,
  type Urgencia,
} from '../../records/task';
import { LISTAS_DE_DIMENSION } from '../../records/taskRelations';
import type { EdicionDeTarea } from '../../taskPieces/editor/edition';
import { entidadesAlNacer, type LugarDeTareas } from '../../taskPieces/scope';
import { crearEnTablero } from '../boards/alsoInTool';
import { esGrupoVacio } from '../model/vocabulary';
import type { TaskStore } from '../store/types';
import { avisarDelDuenio } from './stateNotices';

/** The group in which somebody writes a new task, which then belongs there. */
export interface GrupoDeNacimiento {
  vista: VistaDeTareas;
  /** An entity, an urgency or a state; ids that begin with "__" stand for none. */
  id: string;
  nombre: string;
  /** The one entity to which the screen is narrowed. */
  recorte?: Recorte | null;
}

export interface CreateActions {
  /** False where it could not be created: whoever typed it gets the title back. */
  crearEnGrupo: (title: string, grupo: GrupoDeNacimiento) => Promise<boolean>;
  crear: (edition: EdicionDeTarea) => Promise<boolean>;
}

export function useCreateActions(
  { crearTarea, clave }: TaskStore,
  alcance: LugarDeTareas | null,
  tablero: LugarDeTareas | null,
): CreateActions {
  const client = useQueryClient();
  return useMemo(() => {
    const alNacer = (links: RelatedEntities) =>
      entidadesAlNacer(tablero, entidadesAlNacer(alcance, links));
    const create = (fields: NuevosCampos) =>
      crearTarea(
        { ...fields, created_at: new Date().toISOString() },
        async ({ clave: key, token }) => {
          const { related_entities: _, ...own } = fields;
          const boardId = boardIdOf(key);
          const task = boardId
            ? await crearEnTablero(client, boardId, own, token)
            : (await createTask(key, fields, token)).data;
          if (!task) throw new Error('No task in the answer');
          return task;
        },
        // Where many are written one after the other, no field has room for all that come back.
        traducir('No se pudo crear la tarea «{{title}}».', { title: fields.title }),
      );
    return {
      async crearEnGrupo(typed, grupo) {
        const title = typed.trim();
        if (!title) return false;
        // It is made all the same, among those about nobody.
        if (
          isBoardWorkspaceKey(clave) &&
          DIMENSION_DE_VISTA[grupo.vista] &&
          !esGrupoVacio(grupo.id)
        ) {
          avisarDelDuenio();
        }
        const estado = grupo.vista === 'status' ? (grupo.id as EstadoDeTarea) : 'pending';
        return create({
          title,
          due_date: grupo.vista === 'urgency' ? fechaDeUrgencia(grupo.id as Urgencia) : null,
          related_entities: alNacer(entidadesDelGrupo(grupo)),
          ...(estado === 'wip' ? { status: 'wip' } : {}),
          ...(estado === 'backlog' ? { backlog: true } : {}),
        });
      },
      crear: ({ title, description, due_date = null, related_entities = {} }) =>
        create({
          title,
          due_date,
          ...(description?.trim() ? { description: description.trim() } : {}),
          related_entities: alNacer(related_entities),
        }),
    };
  }, [client, crearTarea, clave, alcance, tablero]);
}

interface NuevosCampos {
  title: string;
  description?: string;
  due_date: string | null;
  related_entities: RelatedEntities;
  status?: 'wip';
  backlog?: boolean;
}

function entidadesDelGrupo({ vista, id, nombre, recorte }: GrupoDeNacimiento): RelatedEntities {
  const links: RelatedEntities = {};
  const dimension = DIMENSION_DE_VISTA[vista];
  if (dimension && !esGrupoVacio(id)) {
    links[LISTAS_DE_DIMENSION[dimension][0]] = [{ id: Number(id), name: nombre }];
  }
  if (recorte) {
    const [list] = LISTAS_DE_DIMENSION[recorte.dim];
    links[list] = [...(links[list] ?? []), { id: Number(recorte.id), name: recorte.nombre }];
  }
  return links;
}
