import { useIsMutating, useMutation, useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import {
  closeFindingTask,
  discardRecapFinding,
  extractRecapActionables,
  relateRecapFinding,
  replaceRecapPerson,
} from '../../backend/calls/actionItems';
import { createTask } from '../../backend/calls/tasks';
import type { RowId } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { messageOf } from '../../platform/messageOf';
import type {
  ActionItem,
  ActionItemSlot,
  RecapKnowledgeItem,
  RecapLeftovers,
  SpeakerConfusion,
} from '../../records/actionItem';
import type { KnowledgeEntity } from '../../records/entity';
import { textoDeFallo } from '../../ui/textoDeError';
import { useActionItems } from './useActionItems';
import { readSoon } from './useLeftovers';

export type TipoDeConocimiento = 'decision' | 'hito';

const LIST_OF = { decision: 'decisiones', hito: 'hitos' } as const;

/** The lists of a decision or milestone, of which the first entry shows. */
export const RELATED_LIST = {
  person: 'people',
  organization: 'organizations',
  project: 'projects',
} as const satisfies Record<ActionItemSlot, keyof RecapKnowledgeItem['related_entities']>;

/** Everything that one recap left behind, and what can be done with it. */
export function useRecapActionItems(workspaceId: string, meetingId: RowId) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const recapId = String(meetingId);
  const recaps = useMemo(() => [{ id: recapId }], [recapId]);
  const { read, on, ...items } = useActionItems(workspaceId, recaps);
  const [
    {
      rows: [leftovers],
    } = { rows: [] },
  ] = read;

  const mutationKey = ['search leftovers', recapId];
  const search = useMutation({
    mutationKey,
    mutationFn: () => extractRecapActionables(workspaceId, recapId, getToken()),
    onSettled: () => readSoon(client, recapId),
  });
  // Also where another view of the recap has asked.
  const extracting = useIsMutating({ mutationKey }) > 0;

  const recap = useMemo(() => {
    const { cambiar } = on;
    const changeFinding = (
      kind: TipoDeConocimiento,
      id: number,
      patch: (item: RecapKnowledgeItem) => RecapKnowledgeItem | null,
      save: (token: string | null) => Promise<unknown>,
      task?: () => null,
    ) =>
      cambiar({
        recapId,
        about: `${kind}${id}`,
        save,
        task,
        apply: (now) => ({
          ...now,
          [LIST_OF[kind]]: now[LIST_OF[kind]].flatMap((item) =>
            item.id === id ? (patch(item) ?? []) : item,
          ),
        }),
      });

    return {
      ...on,
      /** False gives the title back to whoever typed it. */
      crearTarea(title: string) {
        const row = newTask(title);
        const withRow = (now: RecapLeftovers, made: ActionItem): RecapLeftovers => ({
          ...now,
          rows: [...now.rows.filter(({ id }) => id !== row.id), made],
        });
        return cambiar({
          recapId,
          about: row.id,
          apply: (now) => withRow(now, row),
          save: async (token) => {
            const task = { title, source_meeting_id: Number(recapId) };
            return Number((await createTask(workspaceId, task, token)).data?.id);
          },
          settle: (now, id) => withRow(now, { ...row, id: `t${id}`, task_id: id }),
          task: (id) => id,
        });
      },
      descartarConocimiento: (kind: TipoDeConocimiento, id: number) =>
        changeFinding(
          kind,
          id,
          () => null,
          (token) => discardRecapFinding(id, token),
        ),
      cerrarTareaDelHito: ({ id }: RecapKnowledgeItem) =>
        changeFinding(
          'hito',
          id,
          (item) => ({ ...item, ref_task_status: 'completed' }),
          (token) => closeFindingTask(id, token),
          () => null,
        ),
      asignarEntidadConocimiento(
        kind: TipoDeConocimiento,
        { id, related_entities }: RecapKnowledgeItem,
        slot: ActionItemSlot,
        entity: KnowledgeEntity | null,
      ) {
        const list = RELATED_LIST[slot];
        const chosen = entity ? [{ id: Number(entity.id), name: entity.canonical_name }] : [];
        const now = [...chosen, ...related_entities[list].slice(1)];
        return changeFinding(
          kind,
          id,
          (item) => ({ ...item, related_entities: { ...item.related_entities, [list]: now } }),
          (token) => relateRecapFinding(id, { [list]: now }, token),
        );
      },
      /** Whatever the recap says of the first, it says of the second from now on. */
      reemplazarPersona: (sacar: SpeakerConfusion['a'], queda: SpeakerConfusion['a']) =>
        cambiar({
          recapId,
          about: 'persona',
          apply: (now) => now,
          save: (token) => replaceRecapPerson(recapId, { sacar: sacar.id, queda: queda.id }, token),
          settle: (now) => ({
            ...now,
            confusiones: now.confusiones.filter(
              ({ a, b }) => a.id !== sacar.id && b.id !== sacar.id,
            ),
          }),
          task: () => null,
        }),
    };
  }, [on, recapId, workspaceId]);

  return {
    ...items,
    leido: leftovers !== undefined,
    decisiones: leftovers?.decisiones ?? [],
    hitos: leftovers?.hitos ?? [],
    confusiones: leftovers?.confusiones ?? [],
    canEdit: leftovers?.canEdit === true,
    buscado: leftovers?.buscado === true,
    extracting,
    errorDeBusqueda: search.error && textoDeFallo(messageOf(search.error)),
    reextraer: search.mutate,
    on: recap,
  };
}

let made = 0;

/** A task that is being created. */
function newTask(title: string): ActionItem {
  made += 1;
  return {
    id: `nueva${made}`,
    title,
    accepted: true,
    task_status: 'pending',
    can_delete: false,
    actionable_id: null,
    task_id: null,
    duplicate: null,
    task_related_entities: null,
    person: null,
    org: null,
    project: null,
    category: null,
    people_extra: [],
    projects_extra: [],
    urgent: null,
    due_date: null,
    remind_time: null,
    acc: null,
    relevance: null,
  };
}
