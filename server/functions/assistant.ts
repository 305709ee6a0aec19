import { z } from 'zod';
import { isoDay } from '../../src/records/days';
import { askModel, ORDINARY_SECONDS, requireModel } from '../ai/model';
import { periodOf, whatHappened } from '../documents/writing/whatHappened';
import { serverFunction } from '../frame';
import { inWorkspace, text } from '../input';
import { can } from '../rights';

/** Answers questions about what happened in a workspace. It changes nothing, and so has no plans to offer. */
export const appAssistant = serverFunction({
  name: 'app-assistant',
  costly: 'model',
  input: inWorkspace.extend({
    texto: text.pipe(z.string().trim().min(1).max(4000)),
    planear: z.boolean().default(false),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  async run({ db, services, workspaceId, request, input: { texto, planear } }) {
    requireModel(services.settings);
    if (planear) return { workspace_id: workspaceId, plan: null };
    const { material } = await whatHappened(db, workspaceId, periodOf(texto, isoDay()));
    const answer = await askModel(services.settings, {
      task: [
        'Answer a question of somebody who works in this workspace, in the language of the question, in a few sentences.',
        'Say only what the material says, and say so where it says nothing.',
        `The question: ${texto}`,
      ].join('\n'),
      material,
      signal: request.signal,
      within: ORDINARY_SECONDS,
    });
    return { respuestas: [answer], entendido: true, escuchado: texto };
  },
});
