import { aplicarMoverOSumar } from '../../items/move/rules';
import type { CambioDeProyectos } from '../../items/move/types';
import {
  ACTION_ITEM_FIELD,
  type ActionItem,
  type ActionItemSlot,
  type EntityReference,
} from '../../records/actionItem';
import type { KnowledgeEntity } from '../../records/entity';
import { CAMPOS_DE_ESTADO, type EstadoDeTarea, type ScreenTask } from '../../records/task';

/** What changes make of a row before the server has answered. */

export const confirmed = <Row extends ActionItem>(row: Row, hecho = false): Row => ({
  ...row,
  accepted: true,
  task_status: hecho ? 'completed' : (row.task_status ?? 'pending'),
});

export const returned = <Row extends ActionItem>(row: Row): Row => ({
  ...row,
  accepted: false,
  task_status: null,
  can_delete: row.actionable_id !== null,
});

const referenceTo = (
  { id, canonical_name = '' }: KnowledgeEntity,
  type: ActionItemSlot,
): EntityReference => ({ id: Number(id), canonical_name, type });

/** The lists beside the main one. An item has one organization. */
const EXTRAS = { person: 'people_extra', project: 'projects_extra' } as const;

export type SlotWithExtras = keyof typeof EXTRAS;

export const hasExtras = (slot: ActionItemSlot): slot is SlotWithExtras => slot in EXTRAS;

export const mainOf = (row: ActionItem, slot: ActionItemSlot): EntityReference | null =>
  row[ACTION_ITEM_FIELD[slot]];

export const extrasOf = (row: ActionItem, slot: ActionItemSlot): EntityReference[] =>
  hasExtras(slot) ? row[EXTRAS[slot]] : [];

/** Where nobody is the main one any more, the first of the others is. */
export function withMain<Row extends ActionItem>(
  row: Row,
  slot: ActionItemSlot,
  entity: KnowledgeEntity | null,
): Row {
  const main = entity && referenceTo(entity, slot);
  if (!hasExtras(slot)) return { ...row, [ACTION_ITEM_FIELD[slot]]: main };
  const others = extrasOf(row, slot).filter(({ id }) => id !== main?.id);
  const [first = null, ...rest] = main ? [main, ...others] : others;
  return { ...row, [ACTION_ITEM_FIELD[slot]]: first, [EXTRAS[slot]]: rest };
}

export const withExtras = <Row extends ActionItem>(
  row: Row,
  slot: SlotWithExtras,
  entities: readonly KnowledgeEntity[],
): Row => ({ ...row, [EXTRAS[slot]]: entities.map((entity) => referenceTo(entity, slot)) });

/** Out of some projects and into others. The first that is left is the main one. */
export function withProjects<Row extends ActionItem>(row: Row, change: CambioDeProyectos): Row {
  const before = row.project ? [row.project, ...row.projects_extra] : row.projects_extra;
  const added = change.sumar.map(({ id, nombre }) =>
    referenceTo({ id, canonical_name: nombre }, 'project'),
  );
  const [project = null, ...projects_extra] = aplicarMoverOSumar(before, {
    sacar: change.sacar,
    sumar: added,
  });
  return { ...row, project, projects_extra };
}

/** The task that was made of a row, as the pieces for tasks take it. */
export function taskOf(row: ActionItem): ScreenTask {
  const { task_id, title, task_status: status, urgent, due_date, remind_time } = row;
  const isBacklog = status === 'backlog';
  return {
    id: task_id ?? row.id,
    title,
    urgent,
    due_date,
    remind_time,
    status: isBacklog ? 'pending' : (status ?? 'pending'),
    backlog: isBacklog,
    related_entities: row.task_related_entities ?? {},
  };
}

export const inColumn = <Row extends ActionItem>(row: Row, estado: EstadoDeTarea): Row => ({
  ...row,
  task_status: estado === 'backlog' ? 'backlog' : CAMPOS_DE_ESTADO[estado].status,
});
