/** What a day holds and in which order, for every section that shows one. */
export { colorDeEvento, eventosDelDia } from './eventos';
export { filasDelDia } from './filas';
export { agruparPorFrente } from './frentes';
export { describeReminders, reminderOptions } from './recordatorios';
export { itemsDelDia, tareasHastaElDia, tareasHechasElDia } from './tareas';
