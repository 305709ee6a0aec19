/** What a day holds and in which order, for every section that shows one. */
export { colorDeEvento, eventosDelDia } from './eventos';
export { type FilaDelDia, filasDelDia } from './filas';
export { agruparPorFrente, type GrupoDeTareas } from './frentes';
export { describeReminders, reminderOptions } from './recordatorios';
export { itemsDelDia, tareasHastaElDia, tareasHechasElDia } from './tareas';
