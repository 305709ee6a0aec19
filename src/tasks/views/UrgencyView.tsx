import { traducir } from '../../i18n';
import { esProvisoria, estaCerrada, fechaDeUrgencia, type Urgencia } from '../../records/task';
import { URGENCY_CONFIG } from '../../taskPieces/states';
import { Button } from '../../ui/Button';
import { useTaskActions, useTasksData, useTaskViewState } from '../screen/contexts';
import { Avance } from './Avance';
import type { ColumnaDeVista } from './columns';
import { GruposDeTareas } from './GruposDeTareas';
import styles from './UrgencyView.module.css';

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
      id: key,
      label,
      Icono,
      color: COLORES[key],
      tasks,
      // Six fields for a new task would stand between the few that a day has.
      nacimiento: layout === 'list' ? null : { vista: 'urgency', id: key, nombre: label },
      avance: <Avance tasks={tasks} />,
    };
  });
  return (
    <>
      <GruposDeTareas
        columnas={columnas}
        plegables
        onSoltar={(task, _, a) =>
          // A date of its own column is as good as the one that the column stands for.
          task.urgency !== a && ponerFecha(task, fechaDeUrgencia(a as Urgencia))
        }
        textoDeNueva={({ label }) => traducir('Nueva tarea en {{n}}…', { n: label })}
      />
      {layout === 'list' && <TodoHecho />}
    </>
  );
}

/** Says where the tasks have gone once the last one is closed. */
function TodoHecho() {
  const { tareas, visibles } = useTasksData();
  const { filtrar } = useTaskViewState();
  const own = tareas.filter((task) => !esProvisoria(task));
  const isShown = visibles.some((task) => !esProvisoria(task));
  if (own.length === 0 || isShown || !own.every(estaCerrada)) return null;
  return (
    <div className={styles.done}>
      <p>{traducir('Todas las tareas están en el historial')}</p>
      <Button size="sm" onClick={() => filtrar({ hechas: true, canceladas: true })}>
        {traducir('Restaurar tareas ({{count}} ocultas)', { count: own.length })}
      </Button>
    </div>
  );
}
