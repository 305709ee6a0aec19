import { isBoardWorkspaceKey } from '../../backend/calls/tasks';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { ElegirEntidad } from '../../entities/picker/ElegirEntidad';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { estadoDeTarea } from '../../records/task';
import { relacionadas } from '../../records/taskRelations';
import { useHerramientas } from '../../taskPieces/outside/useHerramientas';
import { STATUS_CONFIG } from '../../taskPieces/states';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import { avisar, MenuDeOpciones } from '../../ui/kit';
import { useTaskActions, useTaskOverlays, useTasksData, useTasksHost } from '../screen/contexts';
import { useOpcionesDelTablero } from '../screen/useOpcionesDelTablero';
import type { Abierto } from './context';

interface MenusDeTimelineProps {
  abierto: Abierto | null;
  onCerrar: () => void;
}

/** What a row opens: the choice of a status, of whoever has it in charge, or of a project. */
export function MenusDeTimeline({ abierto, onCerrar }: MenusDeTimelineProps) {
  if (!abierto) return null;
  return abierto.que === 'estado' ? (
    <MenuDeEstado {...abierto} onCerrar={onCerrar} />
  ) : (
    <ElegirVinculo {...abierto} que={abierto.que} onCerrar={onCerrar} />
  );
}

type Props<Que> = Abierto & { que: Que; onCerrar: () => void };

function MenuDeEstado({ task, ancla, onCerrar }: Props<Abierto['que']>) {
  const { cambiarEstado } = useTaskActions();
  const { elegirEstadoExterno } = useTaskOverlays();
  const { clave } = useTasksData();
  const { catalogoDe } = useHerramientas(isBoardWorkspaceKey(clave) ? null : clave);
  const herramienta = catalogoDe(task)?.herramienta;
  const current = estadoDeTarea(task);
  return (
    <MenuDeOpciones
      forma="lista"
      ancla={ancla}
      etiqueta={traducir('Estado de la tarea')}
      acciones={[
        ...STATUS_CONFIG.map(({ key, label, Icono, color }) => ({
          key,
          label,
          grupo: 'estado',
          activo: key === current,
          icono: <Icono size={14} color={color} />,
          onClick: () => void cambiarEstado(task, key),
        })),
        herramienta && {
          key: 'externo',
          grupo: 'externo',
          icono: <MarcaDeHerramienta herramienta={herramienta} size={14} />,
          label: traducir('Estado en {{nombre}}', { nombre: nombreDeHerramienta(herramienta) }),
          onClick: () => elegirEstadoExterno(task, ancla),
        },
      ]}
      onCerrar={onCerrar}
    />
  );
}

function ElegirVinculo({ que, task, ancla, onCerrar }: Props<'persona' | 'proyecto'>) {
  const { workspaceId } = useTasksHost();
  const { reasignar } = useTaskActions();
  const isPerson = que === 'persona';
  const tipo = isPerson ? 'person' : 'project';
  const opciones = useOpcionesDelTablero(tipo);
  const project = relacionadas(task, 'proyecto')[0]?.id ?? null;
  const choose = async (entity: KnowledgeEntity | null) => {
    onCerrar();
    const a = entity && { id: entity.id, name: entity.canonical_name };
    // Whoever had it in charge may go on taking part in it.
    const de = isPerson || project === null ? null : String(project);
    const isSaved = await reasignar(task, [{ dimension: que, de, a }]);
    if (!isSaved || !isPerson) return;
    avisar(a ? `${traducir('Ahora es de')} ${a.name}` : traducir('Sin responsable'));
  };
  return (
    <ElegirEntidad
      tipo={tipo}
      opciones={opciones}
      workspaceId={workspaceId}
      ancla={ancla}
      onCerrar={onCerrar}
      actual={isPerson ? (task.assignee_entity_id ?? null) : project}
      contexto={{
        title: task.title,
        relatedEntities: task.related_entities,
        excludeTaskId: task.id,
      }}
      onElegir={choose}
    />
  );
}
