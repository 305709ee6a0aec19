import {
  type CatalogoDeEstados,
  comoEstadoExterno,
  esElMismoEstado,
  estadoLocalDe,
} from '../../src/records/outsideTools';
import { CAMPOS_DE_ESTADO, type Herramienta } from '../../src/records/task';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { refuse } from '../refusal';
import { taskChanges } from '../tasks/changes';

/** Gives a task one of its tool's own statuses, and the state here that it stands for. */
export async function chooseOutsideStatus(
  db: Database,
  taskId: number,
  nombre: string,
): Promise<void> {
  const catalogue = await db.maybe<CatalogoDeEstados & { tool: Herramienta }>(sql`
    select tool, statuses, status_map from tool_tasks join tool_places on tool_places.id = place_id
    where task_id = ${taskId} and not is_apart and tool_tasks.external_id is not null`);
  if (!catalogue) {
    return refuse(409, 'Esta tarea no está en ClickUp ni en Jira.', 'conectar_herramienta');
  }
  const status = catalogue.statuses.find((each) => esElMismoEstado(each.nombre, nombre));
  if (!status) {
    return refuse(409, 'Ese estado ya no existe en la herramienta.', 'rechazado_por_herramienta');
  }
  const chosen = { estado_externo: comoEstadoExterno(status, catalogue.tool) };
  const changes = taskChanges(CAMPOS_DE_ESTADO[estadoLocalDe(catalogue, status)]);
  await db.run(sql`
    update tasks set ${changes}, outside = outside || ${json(chosen)} where id = ${taskId}`);
}

/** A task of this application that shall be in no tool any more leaves its counterpart alone. */
export async function followTarget(db: Database, taskId: number): Promise<void> {
  const isUnwanted = sql`'none' = case tool
    when 'clickup' then coalesce(outside ->> 'clickup_target_list_id', '')
    else coalesce(outside ->> 'jira_target_project_id', '') end`;
  // It leaves one tool before it belongs to the other.
  for (const apart of [true, false]) {
    await db.run(sql`
      update tool_tasks set is_apart = ${apart} from tasks
      where tasks.id = task_id and task_id = ${taskId} and source_type <> tool
        and (${isUnwanted}) = ${apart}`);
  }
  await db.run(sql`
    update tasks set outside = outside - 'clickup_list' - 'jira_issue' - 'estado_externo'
    where id = ${taskId}
      and exists (select from tool_tasks where task_id = ${taskId} and is_apart)
      and not exists (select from outside_ties where task_id = ${taskId})`);
}
