import { z } from 'zod';
import { isoDay } from '../../src/records/days';
import { askModel, hasModel, ORDINARY_SECONDS, requireModel, someWords } from '../ai/model';
import { carryOut } from '../assistant/carryOut';
import { acceptedPlan, planFor } from '../assistant/plan';
import { writtenIn } from '../dateOrder';
import { periodOf, whatHappened } from '../documents/writing/whatHappened';
import { serverFunction } from '../frame';
import { inWorkspace, requestId, text } from '../input';
import { todayOf } from '../mcp/today';
import { can } from '../rights';

/** Whether there is anybody to ask. */
export const assistantState = serverFunction({
  name: 'assistant-state',
  method: 'GET',
  input: z.object({}),
  run: ({ services }) => ({ disponible: hasModel(services.settings) }),
});

/**
 * Answers questions about what happened in a workspace, plans what a request asks for, and carries out a plan once the
 * person has accepted it. Plans are made from the request alone, answers from what stands in the workspace.
 */
export const appAssistant = serverFunction({
  name: 'app-assistant',
  token: 'atajo',
  costly: 'model',
  input: inWorkspace
    .extend({
      texto: text.pipe(z.string().trim().max(4000)).default(''),
      planear: z.boolean().default(false),
      aplicar: acceptedPlan.optional(),
      request_id: requestId,
    })
    .refine(({ texto, aplicar }) => texto || aplicar, 'Falta el pedido.'),
  right: ({ workspace_id, aplicar }) => can(aplicar ? 'write' : 'read', workspace_id),
  transaction: false,
  async run({ db, services, user, outside, workspaceId, request, input }) {
    const { texto, planear, aplicar: plan, request_id: requestId } = input;
    const visit = { services, user, outside, request };
    if (plan) return { respuestas: await carryOut(visit, { workspaceId, plan, requestId }) };

    const { settings } = services;
    requireModel(settings);
    const { signal } = request;
    if (planear) {
      const today = await writtenIn(db, workspaceId, await todayOf(visit));
      return { workspace_id: workspaceId, plan: await planFor(settings, { texto, today, signal }) };
    }
    const { material } = await whatHappened(db, workspaceId, periodOf(texto, isoDay()));
    const answer = await askModel(settings, {
      task: [
        'Answer a question of somebody who works in this workspace, in the language of the question, in a few sentences.',
        'Say only what the material says, and say so where it says nothing.',
        `The question: ${texto}`,
      ].join('\n'),
      material,
      signal,
      within: ORDINARY_SECONDS,
    });
    return { respuestas: [someWords(answer)], entendido: true, escuchado: texto };
  },
});
