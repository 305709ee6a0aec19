import { SquareCheckBig } from 'lucide-react';
import type { ComponentType } from 'react';
import { traducir } from '../../i18n';
import type { VistaDeTareas } from '../../records/board';
import { abrirIntegraciones } from '../../taskPieces/tools';
import { dragByTouch } from '../../ui/drag';
import { EstadoVacio } from '../../ui/kit';
import { EntityView, ProjectsView } from '../views/EntityView';
import { StatusView } from '../views/StatusView';
import { UrgencyView } from '../views/UrgencyView';
import { useTaskOverlays, useTasksBoards, useTasksData, useTaskViewState } from './contexts';
import styles from './TasksScreen.module.css';

const VISTAS: Record<VistaDeTareas, ComponentType> = {
  urgency: UrgencyView,
  status: StatusView,
  grid: ProjectsView,
  people: EntityView,
  org: EntityView,
  entity: EntityView,
};

/** The tasks in the view that was chosen, or why there are none. */
export function CuerpoDeTareas() {
  const { vista, layout, tableroDejado, aplicarTablero } = useTaskViewState();
  const { estado, recargar } = useTasksData();
  const { nuevaTarea } = useTaskOverlays();
  const { esperando, recibiendo, releerRecibidos, recibidos, recibido, soloVer } = useTasksBoards();
  const hasFailed = esperando ? recibiendo === 'fallo' : estado === 'fallo';
  if (!hasFailed && (esperando || estado === 'cargando')) return <Esqueleto />;
  if (hasFailed) {
    return (
      <EstadoVacio
        title={traducir('No se pudieron traer las tareas')}
        subtitle={traducir('Se prueba de nuevo sola cada medio minuto.')}
        accionSecundaria={{
          label: traducir('Probar ahora'),
          onClick: () => (esperando ? releerRecibidos() : void recargar()),
        }}
      />
    );
  }
  // A guest who leaves the board may have nothing of their own here.
  const dejado = recibidos.find(({ id }) => id === tableroDejado);
  if (estado === 'vacio' && !recibido && dejado) {
    return (
      <EstadoVacio
        icon={<SquareCheckBig size={28} strokeWidth={1.5} aria-hidden="true" />}
        title={traducir('Saliste del tablero «{{nombre}}»', { nombre: dejado.nombre })}
        subtitle={traducir('Acá van las tareas de tu workspace, que todavía no tiene ninguna.')}
        accionSecundaria={{
          label: traducir('Volver al tablero'),
          onClick: () => aplicarTablero(dejado),
        }}
      />
    );
  }
  if (estado === 'vacio' && !recibido) {
    return (
      <EstadoVacio
        icon={<SquareCheckBig size={28} strokeWidth={1.5} aria-hidden="true" />}
        title={traducir('Sin tareas todavía')}
        {...(soloVer
          ? {}
          : {
              subtitle: traducir(
                'Creá tu primera tarea para empezar a organizar el trabajo del workspace.',
              ),
              action: { label: traducir('Nueva tarea'), onClick: () => nuevaTarea() },
              accionSecundaria: {
                label: traducir('o sincronizá tus tareas con ClickUp o Jira'),
                onClick: () => abrirIntegraciones('picker'),
              },
            })}
      />
    );
  }
  const Vista = VISTAS[vista];
  return (
    <div ref={dragByTouch} className={styles.body} data-layout={layout}>
      {/* Each begins where it begins, and not where the last one had been scrolled to. */}
      <Vista key={vista} />
    </div>
  );
}

const Esqueleto = () => (
  <div className={styles.skeleton} aria-hidden="true">
    {[80, 65, 90, 55, 75].map((width) => (
      <div key={width}>
        <i />
        <i style={{ width: `${width}%` }} />
      </div>
    ))}
  </div>
);
