/*
 * Takes what people tell the article of an entity, has the article written, and gives a short
 * overview on request. Writing looks up the entity, hands it to writeArticle and reads the result
 * back; the overview gathers sources and tasks with articleMaterial and answers straight from the
 * model. Both of these run with transaction: false and pass on the request's signal, so the work
 * can end with the request.
 */
import { z } from 'zod';
import { TIPOS_DE_APORTE } from '../../src/records/atlas';
import { FROM_THEIR_DAY, READ_LATER } from '../ai/days';
import { askModelFor, ORDINARY_SECONDS } from '../ai/model';
import { contribute, retire } from '../atlas/article/contributions';
import { articleMaterial, sourcesText } from '../atlas/article/material';
import { readArticle } from '../atlas/article/read';
import { writeArticle } from '../atlas/article/write';
import { readEntityRow } from '../atlas/entities';
import { serverFunction } from '../frame';
import { inWorkspace, itemId, text } from '../input';
import { can } from '../rights';

const ofEntity = inWorkspace.extend({ entity_id: itemId });

/** Tells the article of an entity something, or takes it back. */
export const contributeToAtlas = serverFunction({
  name: 'contribute-to-atlas',
  input: z.discriminatedUnion('action', [
    ofEntity.extend({
      action: z.literal('add'),
      tipo: z.enum(TIPOS_DE_APORTE),
      texto: text.pipe(z.string().trim().min(1).max(5000)),
      replaces: itemId.optional(),
    }),
    ofEntity.extend({ action: z.literal('retire'), contribution_id: itemId }),
  ]),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, outside, workspaceId, input, announce }) {
    const acting = { workspaceId, userId: user.id, outside };
    // Adding and retiring both count as a change of the entity, so one announcement ahead of the
    // branch serves the two.
    announce('knowledge_entities', 'UPDATE', [input.entity_id]);
    if (input.action === 'add') return contribute(db, acting, input, input.replaces);
    await retire(db, acting, input.entity_id, input.contribution_id);
    return { id: input.contribution_id };
  },
});

export const generateEntityWiki = serverFunction({
  name: 'generate-entity-wiki',
  costly: 'model',
  input: ofEntity,
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  async run({ db, user, workspaceId, services, request, input }) {
    // readArticle takes an id without a workspace, so this look-up, which does take one, has to
    // come first and supply the id.
    const entity = await readEntityRow(db, workspaceId, input.entity_id);
    await writeArticle(services, { workspaceId, userId: user.id }, entity, request.signal);
    return readArticle(db, entity.id);
  },
});

/**
 * A field of the wrong type takes its fallback instead of failing the whole reply: with
 * {"overview": 3} the answer still goes through.
 */
const overview = z.object({ overview: z.string().catch(''), description: z.string().catch('') });

/** A few words on an entity, which aren't stored. */
export const generateEntityOverview = serverFunction({
  name: 'generate-entity-overview',
  costly: 'model',
  input: ofEntity,
  // The right to read is enough here, unlike for the two functions above.
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  async run({ db, workspaceId, services, request, input }) {
    const entity = await readEntityRow(db, workspaceId, input.entity_id);
    // written picks the language of the answer: es gives Spanish and anything else English. With
    // no open tasks their heading is left out of the material altogether.
    const { sources, tasks, written } = await articleMaterial(db, workspaceId, entity);
    return askModelFor(services.settings, overview, {
      task: [
        `Tell who or what the ${entity.type} is that is named first, in ${written === 'es' ? 'Spanish' : 'English'}.`,
        'Give {"description": one sentence, "overview": a paragraph on how things stand}.',
        READ_LATER,
        FROM_THEIR_DAY,
      ].join('\n'),
      material: {
        'It is about': entity.canonical_name,
        ...(tasks.length > 0 ? { 'Their open tasks': { lines: tasks } } : {}),
        Sources: sourcesText(sources),
      },
      signal: request.signal,
      within: ORDINARY_SECONDS,
    });
  },
});
