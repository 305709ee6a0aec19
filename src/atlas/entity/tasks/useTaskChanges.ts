import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import {
  createTask,
  deleteCompletedTask,
  updateTaskBacklog,
  updateTaskDueDate,
  updateTaskStatus,
  updateTaskUrgent,
} from '../../../backend/calls/tasks';
import { eventBus } from '../../../backend/events';
import { changeRows, type RowsChange } from '../../../backend/lists';
import { useAuth } from '../../../backend/session';
import { traducir } from '../../../i18n';
import type { KnowledgeEntity } from '../../../records/entity';
import { relacionadasDeEntidad, type TaskStatus } from '../../../records/task';
import { urgenciaElegida } from '../../../records/taskUrgency';
import { cambioOptimista, mostrarError } from '../../../ui/kit';
import { textoDeError } from '../../../ui/textoDeError';
import { DOSSIERS, type Dossier, type EntityTask } from '../useDossier';

type Id = EntityTask['id'];

export interface TaskChanges {
  onEstado: (task: EntityTask, status: TaskStatus) => Promise<void>;
  onUrgente: (task: EntityTask, on: boolean) => Promise<void>;
  onBacklog: (task: EntityTask, on: boolean) => Promise<void>;
  onFecha: (task: EntityTask, date: string | null) => Promise<void>;
  /** For good. */
  onEliminar: (task: EntityTask) => Promise<void>;
  /** Makes a task about the entity. Answers whether that worked. */
  onCrearTarea: (entity: KnowledgeEntity, title: string) => Promise<boolean>;
}

/** What can be done to tasks on the page of an entity. Each shows at once, and comes back where it fails. */
export function useTaskChanges(workspaceId: string): TaskChanges {
  const client = useQueryClient();
  const { getToken } = useAuth();
  return useMemo(() => {
    /** Whoever hears that tasks changed reads them again, this page among them. */
    async function change<Saved>(rows: RowsChange<Dossier, Saved>): Promise<Saved> {
      const saved = await changeRows(client, DOSSIERS, workspaceId, { ...rows, readsLater: true });
      eventBus.emit('tasks:updated', { workspaceId });
      return saved;
    }
    async function patch({ id }: EntityTask, fields: Partial<EntityTask>, save: Save) {
      await cambioOptimista({
        guardar: () =>
          change({
            apply: inEach((tasks) =>
              tasks.map((task) => (task.id === id ? { ...task, ...fields } : task)),
            ),
            save: () => save(id, getToken()),
          }),
        error: traducir('No se pudo cambiar la tarea.'),
      });
    }
    return {
      onEstado: (task, status) =>
        patch(task, { status }, (id, token) => updateTaskStatus(workspaceId, id, status, token)),
      onUrgente(task, on) {
        const urgent = urgenciaElegida(task, on);
        return patch(task, { urgent }, (id, token) =>
          updateTaskUrgent(workspaceId, id, urgent, token),
        );
      },
      onBacklog: (task, backlog) =>
        patch(task, { backlog }, (id, token) => updateTaskBacklog(workspaceId, id, backlog, token)),
      onFecha: (task, due_date) =>
        patch(task, { due_date }, (id, token) =>
          updateTaskDueDate(workspaceId, id, due_date, token),
        ),

      async onEliminar({ id }) {
        try {
          await change({
            save: () => deleteCompletedTask(workspaceId, id, getToken()),
            settle: inEach((tasks) => tasks.filter((task) => task.id !== id)),
          });
        } catch (error) {
          console.error('[Atlas] eliminar tarea:', error);
          mostrarError(textoDeError(error, traducir('No se pudo eliminar la tarea')));
        }
      },

      async onCrearTarea(entity, title) {
        const related_entities = relacionadasDeEntidad(entity);
        const made: EntityTask = {
          id: `tmp-ficha-${crypto.randomUUID()}`,
          title,
          related_entities,
          status: 'pending',
          source_type: 'manual',
          guardando: true,
          created_at: new Date().toISOString(),
        };
        const add = (task: EntityTask) => (dossiers: Dossier[]) =>
          dossiers.map((dossier) =>
            dossier.entityId === String(entity.id)
              ? { ...dossier, tasks: [task, ...dossier.tasks.filter(({ id }) => id !== made.id)] }
              : dossier,
          );
        try {
          await change({
            apply: add(made),
            save: () => createTask(workspaceId, { title, related_entities }, getToken()),
            settle: (dossiers, { data }) => add({ ...made, ...data, guardando: false })(dossiers),
          });
          return true;
        } catch (error) {
          console.error('[Atlas] crear tarea:', error);
          mostrarError(textoDeError(error, traducir('No se pudo crear. Probá de nuevo.')));
          return false;
        }
      },
    };
  }, [client, workspaceId, getToken]);
}

type Save = (id: Id, token: string | null) => Promise<unknown>;

const inEach = (change: (tasks: EntityTask[]) => EntityTask[]) => (dossiers: Dossier[]) =>
  dossiers.map((dossier) => ({ ...dossier, tasks: change(dossier.tasks) }));
