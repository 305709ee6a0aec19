import { NotebookPen, SquareArrowOutUpRight } from 'lucide-react';
import { useState } from 'react';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { ChipConIcono } from '../../../entities/ChipConIcono';
import { traducir } from '../../../i18n';
import type { KnowledgeEntity } from '../../../records/entity';
import { esBacklog, esProvisoria, estadoDeTarea } from '../../../records/task';
import { splitRelatedEntities } from '../../../records/taskRelations';
import { isTaskUrgent } from '../../../records/taskUrgency';
import { posponerFecha } from '../../../taskPieces/dates';
import { estadoDeMenu } from '../../../taskPieces/menu/actions';
import { MenuDeProvisoria } from '../../../taskPieces/menu/MenuDeProvisoria';
import { MenuDeTarea } from '../../../taskPieces/menu/MenuDeTarea';
import { itemAMoverDeTarea, movimientoDeTareaCompleto } from '../../../taskPieces/moving';
import { origenDeTarea } from '../../../taskPieces/origin';
import { PareceHechaDeTarea } from '../../../taskPieces/PareceHecha';
import { textoSoloLectura } from '../../../taskPieces/readOnly';
import type { Ancla } from '../../../ui/kit';
import { useAtlasHost } from '../../contexts';
import type { EntityTask } from '../useDossier';
import { CompactTaskRow } from './CompactTaskRow';
import type { TaskChanges } from './useTaskChanges';

/** What was reached isn't struck out. */
const REACHED = {
  color: 'var(--text-secondary)',
  fontStyle: 'italic',
  textDecoration: 'none',
} as const;

interface EntityTaskRowProps {
  task: EntityTask;
  entity: KnowledgeEntity;
  changes: TaskChanges;
}

/** A task, or a line of a daily note that will be one, among those of an entity. */
export function EntityTaskRow({ task, entity, changes }: EntityTaskRowProps) {
  const { workspaceId, canWrite, onNavigateToRecap, onNavigateToDailyNote } = useAtlasHost();
  const [isBusy, setBusy] = useState(false);
  const isGhost = esProvisoria(task);
  const state = estadoDeTarea(task);
  const isDone = state === 'done';
  const isMilestone = task.source_type === 'recap_hito';
  const isChangeable = canWrite && !isGhost && !task.read_only;
  const { destino, detalle, etiqueta } = origenDeTarea(task);
  const goToOrigin =
    destino &&
    (() =>
      destino.kind === 'recap'
        ? onNavigateToRecap(destino.id, 'accionables')
        : onNavigateToDailyNote(destino.date));
  const open = (editar: boolean) => sendWindowEvent('qv:goto-task', { id: task.id, editar });

  const busyWhile =
    <Rest extends unknown[]>(act: (task: EntityTask, ...rest: Rest) => Promise<void>) =>
    async (...rest: Rest) => {
      setBusy(true);
      await act(task, ...rest).finally(() => setBusy(false));
    };
  const setStatus = busyWhile(changes.onEstado);
  const setDate = busyWhile(changes.onFecha);
  const toggle = (status: 'completed' | 'wip' | 'cancelled') => (on: boolean) =>
    setStatus(on ? status : 'pending');

  const menu = (ancla: Ancla, onCerrar: () => void) =>
    isGhost ? (
      <MenuDeProvisoria
        ancla={ancla}
        onCerrar={onCerrar}
        hecha={isDone}
        on={{ nota: goToOrigin ?? undefined }}
      />
    ) : (
      <MenuDeTarea
        ancla={ancla}
        onCerrar={onCerrar}
        estado={estadoDeMenu(task)}
        due={task.due_date ?? null}
        origen={etiqueta}
        iconoOrigen={destino?.kind === 'recap' ? SquareArrowOutUpRight : NotebookPen}
        mover={isChangeable ? { item: itemAMoverDeTarea(task, workspaceId) } : null}
        on={{
          editar: () => open(true),
          verEnTareas: () => open(false),
          origen: goToOrigin ?? undefined,
          ...(isChangeable && {
            hecha: toggle('completed'),
            wip: toggle('wip'),
            descartar: toggle('cancelled'),
            urgente: busyWhile(changes.onUrgente),
            backlog: busyWhile(changes.onBacklog),
            posponer: (dias) => setDate(posponerFecha(task.due_date, dias)),
            fecha: setDate,
            eliminar: busyWhile(changes.onEliminar),
          }),
        }}
      />
    );

  const closesInNote = traducir('Se cierra en la nota del día');
  return (
    <CompactTaskRow
      tarjeta
      titulo={task.title}
      hecha={isDone}
      cancelada={state === 'cancelled'}
      wip={state === 'wip'}
      urgente={isTaskUrgent(task)}
      backlog={esBacklog(task)}
      provisoria={isGhost}
      clave={task.clave}
      paraDueMark={task}
      fecha={task.due_date ?? (isGhost ? task.ghostDate : null)}
      entidades={splitRelatedEntities(task, entity.id)}
      title={isGhost ? closesInNote : traducir('Abrir la tarea')}
      onAbrir={isGhost ? goToOrigin : () => open(true)}
      ocupada={isBusy}
      naciendo={task.guardando}
      arrastre={
        isChangeable && !isDone
          ? {
              concepto: () =>
                movimientoDeTareaCompleto(task, { desde: String(entity.id), workspaceId }),
            }
          : null
      }
      wipDesde={task.wip_since}
      onQuitarWip={isChangeable ? () => setStatus('pending') : undefined}
      onHecha={isChangeable ? toggle('completed') : undefined}
      motivoSoloLectura={isGhost ? closesInNote : textoSoloLectura(task)}
      estiloTitulo={isDone || isMilestone ? REACHED : undefined}
      recap={
        destino?.kind === 'recap' && goToOrigin ? { nombre: detalle, onClick: goToOrigin } : null
      }
      antes={
        state !== 'cancelled' && !isDone && !isGhost && <PareceHechaDeTarea taskId={task.id} />
      }
      despues={
        destino?.kind === 'daily' &&
        goToOrigin && (
          <ChipConIcono
            Icono={NotebookPen}
            texto={traducir('Nota del día')}
            title={traducir('Ir a la nota del día')}
            onClick={goToOrigin}
          />
        )
      }
      renderMenu={menu}
    />
  );
}
