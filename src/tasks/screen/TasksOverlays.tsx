import { isBoardWorkspaceKey } from '../../backend/calls/tasks';
import { ElegirEntidad } from '../../entities/picker/ElegirEntidad';
import { RenombrarEntidad } from '../../entities/rename/RenombrarEntidad';
import { traducir } from '../../i18n';
import type { Dimension } from '../../records/board';
import { comoEstadoExterno, esElMismoEstado, estadoLocalDe } from '../../records/outsideTools';
import { esProvisoria, type ScreenTask } from '../../records/task';
import { relacionadas } from '../../records/taskRelations';
import { TIPO_DE_DIMENSION } from '../../taskPieces/ChipsDeEntidades';
import { estadoDeMenu, type ManejadoresDeTarea } from '../../taskPieces/menu/actions';
import { MenuDeProvisoria } from '../../taskPieces/menu/MenuDeProvisoria';
import { MenuDeTarea } from '../../taskPieces/menu/MenuDeTarea';
import { itemAMoverDeTarea } from '../../taskPieces/moving';
import { abrirOrigen, origenDeTarea } from '../../taskPieces/origin';
import { SelectorDeEstadoExterno } from '../../taskPieces/outside/SelectorDeEstadoExterno';
import { useHerramientas } from '../../taskPieces/outside/useHerramientas';
import { textoSoloLectura } from '../../taskPieces/readOnly';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { CompartirTablero } from '../boards/CompartirTablero';
import { PanelDeTableros } from '../boards/PanelDeTableros';
import { HistorialDeTareasModal } from '../history/HistorialDeTareasModal';
import {
  type AdemasEnElMenu,
  useTaskActions,
  useTaskOverlays,
  useTasksData,
  useTasksHost,
} from './contexts';
import { EditorDeNueva, EditorDeTarea } from './EditorDeTarea';
import { PanelDeFiltros } from './PanelDeFiltros';
import { useCurrentTask } from './useCurrentTask';
import type { Abierto } from './useOverlayState';

interface TasksOverlaysProps {
  open: Abierto | null;
  onCerrar: () => void;
}

/** What is open over the tasks. */
export function TasksOverlays({ open, onCerrar }: TasksOverlaysProps) {
  const { workspaceId } = useTasksHost();
  const { recargar } = useTasksData();
  const { vincular, reasignar } = useTaskActions();
  switch (open?.que) {
    case 'menu':
      return <MenuAbierto {...open} onCerrar={onCerrar} />;
    case 'entidad': {
      const { task, tipo, ancla, boton = null } = open;
      const dimension = dimensionDe(tipo);
      // A line of a note has one of a kind.
      const actual = esProvisoria(task)
        ? (relacionadas(task, dimension)[0]?.id ?? null)
        : undefined;
      return (
        <ElegirEntidad
          tipo={tipo}
          ancla={ancla}
          workspaceId={workspaceId}
          actual={actual}
          boton={{ current: boton }}
          contexto={{
            title: task.title,
            relatedEntities: task.related_entities,
            excludeTaskId: task.id,
          }}
          onCerrar={onCerrar}
          onElegir={(entidad) => {
            onCerrar();
            if (entidad) void vincular(task, dimension, entidad);
            else void reasignar(task, [{ dimension, de: null, a: null }]);
          }}
        />
      );
    }
    case 'estadoExterno':
      return <EstadoExternoAbierto {...open} onCerrar={onCerrar} />;
    case 'nueva':
      return <EditorDeNueva inicial={open.inicial} onCerrar={onCerrar} />;
    case 'editor':
      return <EditorDeTarea {...open} onCerrar={onCerrar} />;
    case 'renombrar':
      return (
        <RenombrarEntidad
          {...open}
          workspaceId={workspaceId}
          onCerrar={onCerrar}
          onRenombrada={() => void recargar()}
        />
      );
    case 'historial':
      return (
        <HistorialDeTareasModal
          workspaceId={workspaceId}
          onReactivada={() => void recargar()}
          onClose={onCerrar}
        />
      );
    case 'filtros':
      return <PanelDeFiltros onCerrar={onCerrar} />;
    case 'tableros':
      return <PanelDeTableros seleccion={open.seleccion} onCerrar={onCerrar} />;
    case 'compartir':
      return <CompartirTablero tablero={open.tablero} onCerrar={onCerrar} />;
    default:
      return null;
  }
}

const dimensionDe = (tipo: string): Dimension =>
  (Object.keys(TIPO_DE_DIMENSION) as Dimension[]).find(
    (dimension) => TIPO_DE_DIMENSION[dimension] === tipo,
  ) ?? 'etiqueta';

function EstadoExternoAbierto({ task: opened, ancla, onCerrar }: MenuAbiertoProps) {
  const { clave } = useTasksData();
  const { ponerEstadoExterno } = useTaskActions();
  const { catalogoDe } = useHerramientas(isBoardWorkspaceKey(clave) ? null : clave);
  const task = useCurrentTask(opened);
  const catalogo = catalogoDe(task);
  const actual = task.related_entities?.estado_externo?.nombre;
  // Somebody else's board doesn't tell them: there the state is changed as that of any task.
  if (!catalogo) return <MenuAbierto task={task} ancla={ancla} onCerrar={onCerrar} />;
  return (
    <SelectorDeEstadoExterno
      ancla={ancla}
      catalogo={catalogo}
      actual={actual}
      onCerrar={onCerrar}
      onElegir={(chosen) => {
        onCerrar();
        if (esElMismoEstado(chosen.nombre, actual)) return;
        const externo = comoEstadoExterno(chosen, catalogo.herramienta);
        void ponerEstadoExterno(task, externo, estadoLocalDe(catalogo, chosen));
      }}
    />
  );
}

interface MenuAbiertoProps {
  task: ScreenTask;
  ancla: Ancla;
  ademas?: AdemasEnElMenu | undefined;
  onCerrar: () => void;
}

function MenuAbierto({ task: opened, ancla, ademas, onCerrar }: MenuAbiertoProps) {
  const { clave } = useTasksData();
  const { workspaceId, abrirDia } = useTasksHost();
  const { abrirEditor, elegirEntidad, elegirEstadoExterno } = useTaskOverlays();
  const actions = useTaskActions();
  const task = useCurrentTask(opened);
  const isOnBoard = isBoardWorkspaceKey(clave);
  const source = origenDeTarea(task);
  const catalogo = useHerramientas(isOnBoard ? null : workspaceId).catalogoDe(task);

  if (esProvisoria(task)) {
    return (
      <MenuDeProvisoria
        ancla={ancla}
        hecha={task.ghostDone}
        onCerrar={onCerrar}
        on={{
          nota: () => abrirDia(task.ghostDate),
          ...(!task.read_only && {
            hecha: () => actions.cambiarEstado(task, 'done'),
            mover: () => elegirEntidad(task, 'project', ancla),
            asignar: () => elegirEntidad(task, 'person', ancla),
            descartar: () => actions.descartar(task),
          }),
        }}
      />
    );
  }
  if (task.read_only) {
    const why = textoSoloLectura(task) ?? '';
    return (
      <MenuDeOpciones
        forma="lista"
        ancla={ancla}
        etiqueta={traducir('Acciones de la tarea')}
        aviso={{ texto: `🔒 ${why}`, title: why }}
        acciones={[{ label: traducir('Ver'), onClick: () => abrirEditor(task) }]}
        onCerrar={onCerrar}
      />
    );
  }
  const cambios: ManejadoresDeTarea = {
    hecha: (on) => actions.cambiarEstado(task, on ? 'done' : 'pending'),
    wip: (on) => actions.cambiarEstado(task, on ? 'wip' : 'pending'),
    descartar: (on) => actions.cambiarEstado(task, on ? 'cancelled' : 'pending'),
    backlog: (on) => actions.cambiarEstado(task, on ? 'backlog' : 'pending'),
  };
  const deAbierta: ManejadoresDeTarea = {
    urgente: (on) => actions.ponerUrgente(task, on),
    posponer: (dias) => actions.posponer(task, dias),
    fecha: (date) => actions.ponerFecha(task, date),
    postergar: ademas?.postergar
      ? (on) => actions.planificarDesde(task, on ? (ademas.postergar ?? null) : null)
      : undefined,
    agendar: ademas?.agendar,
  };
  return (
    <MenuDeTarea
      ancla={ancla}
      estado={estadoDeMenu(task)}
      due={task.due_date}
      onCerrar={onCerrar}
      origen={source.etiqueta}
      herramienta={catalogo?.herramienta}
      mover={
        isOnBoard || task.hecha
          ? null
          : { item: itemAMoverDeTarea(task, workspaceId), ejecutar: actions.moverDeProyecto }
      }
      on={{
        editar: () => abrirEditor(task),
        ...cambios,
        estadoExterno: () => elegirEstadoExterno(task, ancla),
        ...(task.hecha ? {} : deAbierta),
        origen: source.destino ? () => abrirOrigen(source.destino) : undefined,
        eliminar: isOnBoard ? undefined : () => actions.eliminarParaSiempre(task),
      }}
    />
  );
}
