import { useMemo } from 'react';
import {
  deleteCompletedTask,
  updateTaskDates,
  updateTaskDeleted,
  updateTaskDueDate,
  updateTaskFields,
  updateTaskPlanning,
  updateTaskRelations,
  updateTaskSnooze,
  updateTaskTitle,
  updateTaskUrgent,
} from '../../backend/calls/tasks';
import { traducir } from '../../i18n';
import {
  CAMPOS_DE_ESTADO,
  type EstadoDeTarea,
  type EstadoExterno,
  esProvisoria,
  estadoDeTarea,
  type ScreenTask,
} from '../../records/task';
import { urgenciaElegida } from '../../records/taskUrgency';
import { posponerFecha } from '../../taskPieces/dates';
import { cambiosDeEdicion, type EdicionDeTarea } from '../../taskPieces/editor/edition';
import { loQueQuedaAfuera } from '../../taskPieces/outsideStatus';
import { motivoDePostergacion, proximoLunes } from '../../taskPieces/planning';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import { avisar, ofrecerDeshacer } from '../../ui/kit';
import type { TaskId, TaskOperations } from '../store/types';
import { avisoDeEstado, fallaDeEstado } from './stateNotices';

const FECHAS_PARA_DESHACER = 20;
type Fechas = Pick<ScreenTask, 'start_date' | 'end_date' | 'due_date'>;

export interface FieldActions {
  /** Also closes and reopens. */
  cambiarEstado: (
    task: ScreenTask,
    estado: EstadoDeTarea,
    /** When work on it had begun, where that was never meant to stop. */
    enCursoDesde?: string | null,
  ) => Promise<boolean>;
  /** To a status of the tool in which the task also lives, and the state here that it stands for. */
  ponerEstadoExterno: (
    task: ScreenTask,
    externo: EstadoExterno,
    estado: EstadoDeTarea,
  ) => Promise<boolean>;
  /** What somebody changed in the editor of a task. */
  guardarEdicion: (task: ScreenTask, edition: EdicionDeTarea) => Promise<boolean>;
  renombrar: (task: ScreenTask, title: string) => Promise<boolean>;
  ponerFecha: (task: ScreenTask, date: string | null) => Promise<boolean>;
  /** Puts the dates back, where that was the last change; else false. */
  deshacerFecha: () => boolean;
  posponer: (task: ScreenTask, dias: number) => Promise<boolean>;
  /** It is due when its span ends. */
  ponerTramo: (task: ScreenTask, start: string | null, end: string | null) => Promise<boolean>;
  ponerUrgente: (task: ScreenTask, urgent: boolean) => Promise<boolean>;
  /** Until that day the week planner leaves the task out. */
  planificarDesde: (task: ScreenTask, date: string | null) => Promise<boolean>;
  /** Who does it, and how much it weighs in the week. */
  ponerPlan: (
    task: ScreenTask,
    plan: Pick<ScreenTask, 'owner' | 'plan_bucket'>,
  ) => Promise<boolean>;
  /** Out of every view, but not gone. */
  eliminar: (task: ScreenTask) => Promise<boolean>;
  eliminarParaSiempre: (task: ScreenTask) => Promise<boolean>;
}

const avisarEliminada = (task: ScreenTask, text: string) =>
  avisar([text, loQueQuedaAfuera(task)].filter(Boolean).join('. '));

/** The changes of a task's own fields. Lines of a daily note aren't tasks yet: none of this is for them. */
export function useFieldActions({
  buscar,
  cambios,
  cambiarTarea,
  quitarTarea,
}: TaskOperations): FieldActions {
  return useMemo(() => {
    const cambiarEstado: FieldActions['cambiarEstado'] = async (task, estado, desde) => {
      const before = estadoDeTarea(task);
      if (before === estado || esProvisoria(task)) return false;
      const since = estado === 'wip' && desde ? { wip_since: desde } : {};
      const fields = { ...CAMPOS_DE_ESTADO[estado], ...since };
      const now = new Date().toISOString();
      const isClosing = estado === 'done' || estado === 'cancelled';
      const isSaved = await cambiarTarea(
        task.id,
        {
          wip_since: estado === 'wip' ? now : null,
          ...fields,
          completed_at: isClosing ? (task.completed_at ?? now) : null,
        },
        ({ clave, id, token }) => updateTaskFields(clave, id, fields, token),
        fallaDeEstado(before, estado),
      );
      const message = isSaved && avisoDeEstado(task, before, estado);
      if (message && isClosing) {
        const closed = { ...task, ...fields, hecha: true };
        ofrecerDeshacer({ message, onUndo: () => cambiarEstado(closed, before, task.wip_since) });
      } else if (message) avisar(message);
      return isSaved;
    };

    const ponerEstadoExterno: FieldActions['ponerEstadoExterno'] = (task, externo, estado) => {
      const { related_entities: before, wip_since: since } = buscar(task.id) ?? task;
      const now = new Date().toISOString();
      return cambiarTarea(
        task.id,
        {
          ...CAMPOS_DE_ESTADO[estado],
          wip_since: estado === 'wip' ? (since ?? now) : null,
          related_entities: { ...before, estado_externo: externo },
        },
        ({ clave, id, token }) => {
          const asked = { estado_externo_pedido: { nombre: externo.nombre } };
          return updateTaskRelations(id, clave, asked, token);
        },
        traducir('No se pudo cambiar el estado en {{nombre}}.', {
          nombre: nombreDeHerramienta(externo.herramienta),
        }),
      );
    };

    const fechasAnteriores: { id: TaskId; fechas: Fechas }[] = [];
    /** Without any other change since the last date was changed or put back. */
    let contados = 0;
    const siguenSiendoLoUltimo = () => {
      if (cambios() !== contados) fechasAnteriores.length = 0;
      contados = cambios() + 1;
    };
    const recordarFechas = ({ id, due_date = null, start_date, end_date }: ScreenTask) => {
      siguenSiendoLoUltimo();
      const tramo = start_date || end_date ? { start_date, end_date } : {};
      fechasAnteriores.push({ id, fechas: { due_date, ...tramo } });
      if (fechasAnteriores.length > FECHAS_PARA_DESHACER) fechasAnteriores.shift();
    };
    const ponerFecha: FieldActions['ponerFecha'] = (task, date) => {
      const { id } = task;
      recordarFechas(task);
      return cambiarTarea(
        id,
        { due_date: date },
        ({ clave, id: real, token }) => updateTaskDueDate(clave, real, date, token),
        traducir('No se pudo cambiar la fecha.'),
      );
    };

    return {
      cambiarEstado,
      ponerEstadoExterno,
      async guardarEdicion(task, edition) {
        const { status: _, backlog: __, ...fields } = cambiosDeEdicion(task, edition);
        const estado = estadoDeTarea(edition);
        const { estadoExternoPedido: pedido, related_entities: related = {} } = edition;
        const { description_base } = edition;
        const saved = await Promise.all([
          Object.keys(fields).length === 0 ||
            cambiarTarea(
              task.id,
              'description' in fields ? { ...fields, description_cut: false } : fields,
              ({ clave, id, token }) =>
                updateTaskFields(clave, id, { ...fields, description_base }, token),
              traducir('No se pudo guardar la edición.'),
            ),
          pedido
            ? ponerEstadoExterno(task, pedido, estado)
            : estado === estadoDeTarea(task) || cambiarEstado(task, estado),
          Object.keys(related).length === 0 ||
            cambiarTarea(
              task.id,
              { related_entities: { ...task.related_entities, ...related } },
              ({ clave, id, token }) => updateTaskRelations(id, clave, related, token),
              traducir('No se pudo guardar la edición.'),
            ),
        ]);
        return saved.every(Boolean);
      },
      async renombrar(task, typed) {
        const title = typed.trim();
        if (!title || title === task.title) return false;
        return cambiarTarea(
          task.id,
          { title },
          ({ clave, id, token }) => updateTaskTitle(id, clave, title, token),
          traducir('No se pudo cambiar el título por «{{title}}».', { title }),
        );
      },
      ponerFecha,
      deshacerFecha() {
        if (cambios() !== contados) return false;
        const last = fechasAnteriores.pop();
        if (!last) return false;
        contados += 1;
        void cambiarTarea(
          last.id,
          last.fechas,
          ({ clave, id, token }) => updateTaskFields(clave, id, last.fechas, token),
          traducir('No se pudo cambiar la fecha.'),
        );
        return true;
      },
      posponer: (task, dias) => ponerFecha(task, posponerFecha(task.due_date, dias)),
      ponerTramo(task, start, end) {
        const { id: taskId, start_date = null, end_date = null } = task;
        recordarFechas({ ...task, start_date, end_date });
        return cambiarTarea(
          taskId,
          { start_date: start, end_date: end, due_date: end },
          ({ clave, id, token }) => updateTaskDates(clave, id, start, end, token),
          traducir('No se pudo mover.'),
        );
      },
      ponerUrgente(task, wanted) {
        const urgent = urgenciaElegida(task, wanted);
        return cambiarTarea(
          task.id,
          { urgent },
          ({ clave, id, token }) => updateTaskUrgent(clave, id, urgent, token),
          traducir('No se pudo cambiar la urgencia.'),
        );
      },
      async planificarDesde(task, date) {
        const isSaved = await cambiarTarea(
          task.id,
          { plan_snooze_until: date },
          ({ clave, id, token }) => updateTaskSnooze(clave, id, date, token),
          traducir('No se pudo postergar'),
        );
        if (isSaved) {
          avisar(
            date === null
              ? traducir('Vuelve a planificarse esta semana')
              : date === proximoLunes()
                ? traducir('Se planifica la semana que viene')
                : motivoDePostergacion({ plan_snooze_until: date }),
          );
        }
        return isSaved;
      },
      ponerPlan: (task, { owner, plan_bucket: planBucket }) =>
        cambiarTarea(
          task.id,
          { owner, plan_bucket: planBucket },
          ({ clave, id, token }) => updateTaskPlanning(clave, id, { owner, planBucket }, token),
          traducir('No se pudo guardar cómo entra en la semana.'),
        ),
      async eliminar(task) {
        const isSaved = await quitarTarea(
          task.id,
          ({ clave, id, token }) => updateTaskDeleted(clave, id, true, token),
          traducir('No se pudo eliminar.'),
        );
        if (isSaved) avisarEliminada(task, traducir('Tarea eliminada'));
        return isSaved;
      },
      async eliminarParaSiempre(task) {
        const isSaved = await quitarTarea(
          task.id,
          ({ clave, id, token }) => deleteCompletedTask(clave, id, token),
          traducir('No se pudo eliminar.'),
        );
        if (isSaved) avisarEliminada(task, traducir('Tarea eliminada para siempre'));
        return isSaved;
      },
    };
  }, [buscar, cambios, cambiarTarea, quitarTarea]);
}
