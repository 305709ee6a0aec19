import { useState } from 'react';
import { boardIdOf } from '../../backend/calls/tasks';
import type { ScreenTask } from '../../records/task';
import { CalTaskPopup } from '../../taskPieces/editor/CalTaskPopup';
import type { EdicionDeTarea } from '../../taskPieces/editor/edition';
import { useTaskActions, useTaskOverlays, useTasksData, useTasksHost } from './contexts';
import { useCurrentTask } from './useCurrentTask';
import { useOpcionesDelTablero } from './useOpcionesDelTablero';
import { useTareaEntera } from './useTareaEntera';

interface EditorProps {
  inicial?: EdicionDeTarea;
  onCerrar: () => void;
}

/** It closes at once, and comes back with what was typed where that could not be saved. */
export function EditorDeNueva({ inicial, onCerrar }: EditorProps) {
  const { workspaceId } = useTasksHost();
  const { clave } = useTasksData();
  const { devolverNueva } = useTaskOverlays();
  const { crear } = useTaskActions();
  return (
    <CalTaskPopup
      workspaceId={workspaceId}
      inicial={inicial}
      boardId={boardIdOf(clave ?? '')}
      onClose={onCerrar}
      onSave={async (edition) => {
        onCerrar();
        if (!(await crear(edition))) devolverNueva(edition);
      }}
    />
  );
}

export function EditorDeTarea({
  task: opened,
  inicial,
  onCerrar,
}: EditorProps & { task: ScreenTask }) {
  const { workspaceId } = useTasksHost();
  const { clave, entidades } = useTasksData();
  const openBoard = boardIdOf(clave ?? '');
  const [boardAtFirst] = useState(openBoard);
  const boardId = boardAtFirst ?? openBoard;
  const current = useCurrentTask(opened);
  // Somebody else's task stays to be read when their board is taken away, with what was being written.
  const isTakenAway = boardId !== openBoard;
  const { task, descripcion } = useTareaEntera(
    isTakenAway ? { ...current, read_only: true } : current,
    clave,
  );
  const { devolverEdicion } = useTaskOverlays();
  const { guardarEdicion, eliminar, vincular, desvincular, mandarA } = useTaskActions();
  const personas = useOpcionesDelTablero('person');
  return (
    <CalTaskPopup
      workspaceId={workspaceId}
      boardId={boardId}
      task={task}
      descripcion={descripcion}
      inicial={inicial}
      personas={personas}
      vinculos={
        boardId
          ? null
          : {
              vincular: (dimension, entity) => void vincular(task, dimension, entity),
              desvincular: (dimension, { id }) => void desvincular(task, dimension, id),
              mandarA: (related) => void mandarA(task, related),
            }
      }
      onClose={onCerrar}
      onDelete={
        boardId
          ? undefined
          : () => {
              onCerrar();
              void eliminar(task);
            }
      }
      onSave={async (edition) => {
        onCerrar();
        const { assignee_entity_id: id } = edition;
        const isGiven = !boardId && id !== task.assignee_entity_id;
        const person = isGiven && entidades.find((entity) => String(entity.id) === String(id));
        // Whoever has it in charge takes part in it, too.
        if (person) void vincular(task, 'persona', person);
        if (!(await guardarEdicion(task, edition))) devolverEdicion(task, edition);
      }}
    />
  );
}
