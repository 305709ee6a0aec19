import type { Dimension } from '../../records/board';
import { searchBy } from '../../records/search';
import { esBacklog, estadoDeTarea, type ScreenTask } from '../../records/task';
import { relacionadas } from '../../records/taskRelations';
import { isTaskUrgent } from '../../records/taskUrgency';
import { horaDeRecordatorio } from '../../taskPieces/dates';
import type { Filtros } from './filters';

/**
 * The tasks that the filters let through; what is in progress comes first. One that was written with these
 * filters on stays in sight for as long as it is open.
 */
export function tareasVisibles(
  tasks: readonly ScreenTask[],
  filtros: Filtros,
  esNueva: (id: ScreenTask['id']) => boolean = () => false,
): ScreenTask[] {
  const tests = [pasaEstado(filtros), ...pruebas(filtros)];
  const isOpen = pasaEstado({ ...filtros, estado: 'pending' });
  const shown = tasks.filter(
    (task) => tests.every((test) => test(task)) || (esNueva(task.id) && isOpen(task)),
  );
  const isInProgress = ({ status }: ScreenTask) => status === 'wip';
  return [...shown.filter(isInProgress), ...shown.filter((task) => !isInProgress(task))];
}

/** For a view with a column for every state, which leaves none out. */
export function tareasPorEstado(
  tasks: readonly ScreenTask[],
  filtros: Filtros,
  fueCreadaAqui: (id: ScreenTask['id']) => boolean,
): ScreenTask[] {
  const tests = pruebas(filtros);
  return tasks.filter((task) => tests.every((test) => test(task)) || fueCreadaAqui(task.id));
}

type Prueba = (task: ScreenTask) => boolean;

const pasaEstado =
  ({ estado, backlog, hechas, canceladas }: Filtros): Prueba =>
  (task) => {
    const derived = estadoDeTarea(task);
    const isClosed = derived === 'done' || derived === 'cancelled';
    if (estado === 'completed') return isClosed;
    if (isClosed) return estado === 'all' && (derived === 'done' ? hechas : canceladas);
    return backlog || !esBacklog(task);
  };

function pruebas(filtros: Filtros): Prueba[] {
  const { wip, urgente, recordatorios, urgencias, fecha, texto } = filtros;
  const tests: Prueba[] = [];
  if (wip || urgente) {
    tests.push((task) => (wip && task.status === 'wip') || (urgente && isTaskUrgent(task)));
  }
  if (recordatorios) tests.push((task) => horaDeRecordatorio(task) !== null);
  const about: [Dimension, readonly string[]][] = [
    ['persona', filtros.personas],
    ['org', filtros.organizaciones],
    ['proyecto', filtros.proyectos],
  ];
  for (const [dimension, ids] of about) {
    if (ids.length === 0) continue;
    tests.push((task) => relacionadas(task, dimension).some(({ id }) => ids.includes(String(id))));
  }
  if (urgencias.length > 0) tests.push((task) => urgencias.includes(task.urgency ?? 'sin_fecha'));
  if (fecha) tests.push((task) => Boolean(task.due_date) === (fecha === 'with'));

  if (texto.trim()) tests.push(byText(texto));
  return tests;
}

const byText = searchBy<ScreenTask>((task) => [
  task.title,
  ...(['persona', 'org', 'proyecto', 'etiqueta'] as const).flatMap((dimension) =>
    relacionadas(task, dimension).map(({ name }) => name),
  ),
]);
