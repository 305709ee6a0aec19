import type { ActionablesSummary, ActionItemSlot, RecapLeftovers } from '../../records/actionItem';
import type { RelatedEntities } from '../../records/task';
import { callServerFunction } from '../caller';
import type { FunctionName, Sent } from '../contract';
import { changeInTurn } from '../turns';
import { callForData, changeForData, type Token } from './request';

/** What recaps leave behind. Every change of a row names the proposal, the task that was made of it, or both. */
interface Row {
  actionableId: number | null;
  taskId: number | null;
}

const fieldsOf = ({ actionableId, taskId }: Row) => ({
  actionable_id: actionableId ?? undefined,
  task_id: taskId ?? undefined,
});

/** Goes on until the server answers. What is changed of one row arrives in its order. */
function changeData<Name extends FunctionName, Fields extends object>(
  name: Name,
  fields: Sent<Name, Fields>,
  token: Token,
) {
  const { actionable_id, finding_id, task_id } = fields as Record<string, unknown>;
  return changeInTurn(`leftover ${actionable_id ?? finding_id ?? task_id}`, () =>
    changeForData(name, fields, token),
  );
}

export const listRecapActionItems = (
  _workspaceId: string,
  recapId: number | string,
  token?: Token,
) =>
  callForData('get-recap-leftovers', { meeting_id: recapId }, token, 'GET').then(
    (found) => found ?? NOTHING,
  );

const NOTHING: RecapLeftovers = {
  rows: [],
  canEdit: false,
  decisiones: [],
  hitos: [],
  confusiones: [],
  buscado: false,
};

export async function acceptActionItem(
  _workspaceId: string,
  { actionableId, hecho = false }: Row & { hecho?: boolean },
  token?: Token,
): Promise<{ task_id?: number }> {
  if (actionableId === null) return {};
  const fields = { actionable_id: actionableId, hecho };
  return (await changeData('accept-action-item', fields, token)) ?? {};
}

export const unacceptActionItem = (_workspaceId: string, row: Row, token?: Token) =>
  changeData('unaccept-action-item', fieldsOf(row), token);

export const deleteActionItem = (_workspaceId: string, actionableId: number, token?: Token) =>
  changeData('discard-action-item', { actionable_id: actionableId }, token);

type Assignment = Row & { tipo: ActionItemSlot };

/** Null empties the slot. */
export const assignActionItemEntity = (
  _workspaceId: string,
  { tipo, entityId, ...row }: Assignment & { entityId: number | string | null },
  token?: Token,
) => changeData('relate-action-item', { ...fieldsOf(row), tipo, principal: entityId }, token);

/** The whole list of those besides the main one. */
export const setActionItemExtras = (
  _workspaceId: string,
  { tipo, entityIds, ...row }: Assignment & { entityIds: (number | string)[] },
  token?: Token,
) => changeData('relate-action-item', { ...fieldsOf(row), tipo, extras: entityIds }, token);

type Project = { id: number | string; nombre?: string };

export function moveActionItemProjects(
  _workspaceId: string,
  actionableId: number,
  { sacar = [], sumar = [] }: { actuales?: Project[]; sacar?: Project[]; sumar?: Project[] },
  token?: Token,
) {
  const ids = (projects: Project[]) => projects.map(({ id }) => id);
  const fields = { actionable_id: actionableId, sacar: ids(sacar), sumar: ids(sumar) };
  return changeData('relate-action-item', { ...fields, tipo: 'project' }, token);
}

export const getActionItemCounts = async (
  workspaceId: string,
  token?: Token,
): Promise<ActionablesSummary> => {
  const fields = { workspace_id: workspaceId };
  return (await callForData('get-action-item-counts', fields, token, 'GET')) ?? {};
};

/** Its lists are to be read again afterwards. */
export const extractRecapActionables = (
  workspaceId: string,
  recapId: number | string,
  token?: Token,
) =>
  callServerFunction(
    'extract-recap-actionables',
    { workspace_id: workspaceId, meeting_id: recapId },
    token,
  );

// Decisions and milestones

export const discardRecapFinding = (findingId: number, token?: Token) =>
  changeData('discard-recap-finding', { finding_id: findingId }, token);

/** Only the lists that are given change. */
export const relateRecapFinding = (findingId: number, related: RelatedEntities, token?: Token) =>
  changeData('relate-recap-finding', { finding_id: findingId, related_entities: related }, token);

/** The milestone says that an open task is done. */
export const closeFindingTask = (findingId: number, token?: Token) =>
  changeData('close-finding-task', { finding_id: findingId }, token);

/** Two people of the recap were one: whatever it says of the first, it says of the second. */
export const replaceRecapPerson = (
  recapId: number | string,
  { sacar, queda }: { sacar: number | string; queda: number | string },
  token?: Token,
) =>
  changeData(
    'replace-recap-person',
    { meeting_id: recapId, sacar_id: sacar, queda_id: queda },
    token,
  );
