import { z } from 'zod';
import { hasModel, requireModel } from '../ai/model';
import { answerFor } from '../assistant/answer';
import { carryOut } from '../assistant/carryOut';
import { acceptedPlan, planFor } from '../assistant/plan';
import { writtenIn } from '../dateOrder';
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
    const answer = await answerFor(visit, { workspaceId, texto, signal });
    return { respuestas: [answer], entendido: true, escuchado: texto };
  },
});
