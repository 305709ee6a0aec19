import { z } from 'zod';
import { type Task, taskStatuses } from '../../../src/records/task';
import { contentAsMarkdown } from '../../documents/asMarkdown';
import { getTaskDetail } from '../../functions/task-insight';
import { createTask, getTasks, updateTask } from '../../functions/tasks';
import { todayOf } from '../today';
import { day, idFrom, lines, oneLine, tool, workspace_id } from '../tool';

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

const told = ({ id, title, status, due_date: due }: Task) =>
  `task_id ${id} (${STATUS[status]}${due ? `, para el ${due}` : ''}): ${oneLine(title)}`;

export const taskTools = [
  tool({
    name: 'list_tasks',
    title: 'Ver tareas',
    description: 'Las tareas abiertas por vencimiento, o las que tienen el estado que se pide.',
    input: { workspace_id, status: z.enum(taskStatuses).optional() },
    does: 'reads',
    async run(visit, input) {
      const given = { ...input, limit: 300, local_date: await todayOf(visit) };
      const { tasks } = await getTasks.runFor(visit, given);
      return lines(
        tasks.flat.map((task) => `- ${told(task)}`),
        'No hay tareas.',
      );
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
      return contentAsMarkdown(String(detail)) || 'No tiene descripción.';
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
    run: async (visit, input) => `Creada: ${told(await createTask.runFor(visit, input))}`,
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
      const given = { ...input, local_date: await todayOf(visit) };
      return `Quedó así: ${told(await updateTask.runFor(visit, given))}`;
    },
  }),
];
