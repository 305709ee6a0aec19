import { traducir } from '../../i18n';
import { fechaDeUrgencia, type Urgencia } from '../../records/task';
import { URGENCY_CONFIG } from '../../taskPieces/states';
import { useTaskActions, useTasksData, useTaskViewState } from '../screen/contexts';
import { Avance } from './Avance';
import type { ColumnaDeVista } from './columns';
import { GruposDeTareas } from './GruposDeTareas';

const COLORES: Record<Urgencia, string> = {
  vencidas: 'var(--text-subtle)',
  hoy: 'var(--red)',
  manana: 'var(--orange)',
  esta_semana: 'var(--yellow)',
  proxima_semana: 'var(--blue)',
  sin_fecha: 'var(--text-subtle)',
};

/** By when tasks are due. To take one elsewhere is to give it that date. */
export function UrgencyView() {
  const { visibles } = useTasksData();
  const { ponerFecha } = useTaskActions();
  const { layout } = useTaskViewState();
  const columnas = URGENCY_CONFIG.map(({ key, label, Icono }): ColumnaDeVista => {
    const tasks = visibles.filter(({ urgency = 'sin_fecha' }) => urgency === key);
    return {
      ...{ id: key, label, Icono, color: COLORES[key], tasks },
      // Six fields for a new task would stand between the few that a day has.
      nacimiento: layout === 'list' ? null : { vista: 'urgency', id: key, nombre: label },
      avance: <Avance tasks={tasks} />,
    };
  });
  return (
    <GruposDeTareas
      columnas={columnas}
      plegables
      onSoltar={(task, _, a) => ponerFecha(task, fechaDeUrgencia(a as Urgencia))}
      textoDeNueva={({ label }) => traducir('Nueva tarea en {{n}}…', { n: label })}
    />
  );
}
