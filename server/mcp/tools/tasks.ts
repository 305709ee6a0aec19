import { z } from 'zod';
import { addDays } from '../../../src/records/days';
import { type Task, taskStatuses } from '../../../src/records/task';
import type { Visit } from '../../frame';
import { getTaskDetail } from '../../functions/task-insight';
import { createTask, getTasks, updateTask } from '../../functions/tasks';
import { clockOf, todayOf } from '../today';
import { ALL, day, from, idFrom, lines, oneLine, textOf, tool, workspace_id } from '../tool';

const title = z.string().min(1).max(500);
const task_id = idFrom('list_tasks');
const remind_time = z
  .string()
  .regex(/^\d\d:\d\d$/)
  .describe('La hora del aviso en el día del vencimiento, como 09:30.');

const STATUS: Record<Task['status'], string> = {
  pending: 'pendiente',
  wip: 'en curso',
  completed: 'hecha',
  cancelled: 'cancelada',
};

function told({ id, title, status, due_date: due, remind_time: hour }: Task): string {
  const day = due ? `, para el ${due}` : '';
  const rings = due && hour ? `, con aviso a las ${hour.slice(0, 5)}` : '';
  return `task_id ${id} (${STATUS[status]}${day}${rings}): ${oneLine(title)}`;
}

/** The next time that the person's clocks show that hour: an hour alone would never ring. */
async function dayOfHour(visit: Visit, hour: string): Promise<string> {
  const [today = '', now = ''] = (await clockOf(visit))(new Date().toISOString()).split(' ');
  return hour > now ? today : addDays(today, 1);
}

export const taskTools = [
  tool({
    name: 'list_tasks',
    title: 'Ver tareas',
    description: 'Las tareas abiertas por vencimiento, o las que tienen el estado que se pide.',
    input: { workspace_id, status: z.enum(taskStatuses).optional(), from },
    does: 'reads',
    async run(visit, { from, ...input }) {
      const given = { ...input, limit: ALL, local_date: await todayOf(visit) };
      const { tasks } = await getTasks.runFor(visit, given);
      return lines(tasks.flat, from, (task) => `- ${told(task)}`, 'No hay tareas.');
    },
  }),

  tool({
    name: 'read_task',
    title: 'Leer una tarea',
    description: 'Lo que está escrito sobre una tarea, en Markdown.',
    input: { task_id },
    does: 'reads',
    async run(visit, input) {
      const { detail } = (await getTaskDetail.runFor(visit, input)).fields;
      return textOf(String(detail)) || 'No tiene descripción.';
    },
  }),

  tool({
    name: 'create_task',
    title: 'Crear una tarea',
    description: 'Crea una tarea. Sin fecha queda sin vencimiento.',
    input: {
      workspace_id,
      title,
      description: z.string().max(20_000).optional(),
      due_date: day.optional(),
      remind_time: remind_time.optional(),
    },
    does: 'adds',
    async run(visit, input) {
      const { remind_time: hour, due_date = hour && (await dayOfHour(visit, hour)) } = input;
      return `Creada: ${told(await createTask.runFor(visit, { ...input, due_date }))}`;
    },
  }),

  tool({
    name: 'update_task',
    title: 'Cambiar una tarea',
    description: 'Cambia sólo lo que se manda. Para terminar una tarea, su estado es "completed".',
    input: {
      task_id,
      title: title.optional(),
      status: z.enum(taskStatuses).optional(),
      due_date: day.nullable().optional(),
      remind_time: remind_time.nullable().optional(),
    },
    does: 'changes',
    async run(visit, input) {
      // Without its day an hour says nothing.
      const given = input.due_date === null ? { ...input, remind_time: null } : input;
      const local_date = await todayOf(visit);
      let task = await updateTask.runFor(visit, { ...given, local_date });
      if (given.remind_time && !task.due_date) {
        const due_date = await dayOfHour(visit, given.remind_time);
        task = await updateTask.runFor(visit, { task_id: input.task_id, due_date, local_date });
      }
      return `Quedó así: ${told(task)}`;
    },
  }),
];
