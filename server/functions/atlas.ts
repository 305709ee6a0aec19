/*
 * Answers the calls that read and change a workspace's atlas of entities, from listing them to
 * merging, separating and discarding. Each call names a right on the workspace, leaves most of the
 * work to the atlas helpers, and announces the touched rows by table as inserted, updated or
 * deleted. What the helpers answer counts for more than the ids that were sent, since a change can
 * turn one entity into another. Accounts linked to an entity that is changed into another, merged
 * or discarded are told after the commit.
 */
import { z } from 'zod';
import { normalizarTipoDeEntidad } from '../../src/records/entity';
import { mergePlainText } from '../../src/records/mergeContents';
import { normalizarNombre } from '../../src/records/names';
import { changeFields, confirmEntity } from '../atlas/change';
import { ensureEntities, entityToChange } from '../atlas/entities';
import { noteHistory } from '../atlas/history';
import { listEntities, readEntities, readEntity } from '../atlas/list';
import { mentionsOf } from '../atlas/mentions';
import { mergeEntities } from '../atlas/merge';
import { freeAlias } from '../atlas/names';
import { keepOwnEntity } from '../atlas/own';
import { renameEntity } from '../atlas/rename';
import { finishRenamings, renamedDays } from '../atlas/renamings';
import { separateName } from '../atlas/separate';
import { forgetUnconfirmed } from '../atlas/unconfirmed';
import { sql } from '../database/sql';
import { type PublicCall, serverFunction } from '../frame';
import { flag, inWorkspace, itemId, itemIds, requestId, text } from '../input';
import { refuse } from '../refusal';
import { can } from '../rights';
import { tellChanged } from '../sharing/notices';
import { discard } from '../trash/kind';

const name = text.pipe(z.string().trim().min(1).max(300));
const type = z.string().transform(normalizarTipoDeEntidad);
/** Who sees more where two become one, as whoever asks for it was told. */
const told = { account: z.string().nullish(), guests: z.array(z.string()).optional() };

/** Tells those who were, or are, these people of the atlas: they have more now, or less. */
const tellLinked = (
  { services, afterCommit }: Pick<PublicCall<unknown>, 'services' | 'afterCommit'>,
  ...accounts: (string | null | undefined)[]
) => afterCommit(() => tellChanged(services, [...new Set(accounts.filter((id) => id != null))]));

export const getKnowledge = serverFunction({
  name: 'get-knowledge',
  method: 'GET',
  input: inWorkspace.extend({
    type: z.string().optional(),
    sombras: flag.default(false),
    probables: flag.default(false),
    ids: itemIds.optional(),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, user, workspaceId, input, announce }) {
    // Listing first sees to the asker's own entity, so this GET can write a row and has to
    // announce it: as an insert when it is fresh, otherwise as an update.
    const own = await keepOwnEntity(db, workspaceId, user.id);
    if (own) announce('knowledge_entities', own.fresh ? 'INSERT' : 'UPDATE', [own.id]);
    // `probables` wins over `sombras`: with both set the list is asked for 'probable only', with
    // `sombras` alone for 'all', with neither for 'none'.
    return listEntities(db, workspaceId, user.id, {
      type: input.type ? normalizarTipoDeEntidad(input.type) : undefined,
      shadows: input.probables ? 'probable only' : input.sombras ? 'all' : 'none',
      ids: input.ids,
    });
  },
});

/** May be sent again: what exists already is answered and not made twice. */
export const upsertKnowledge = serverFunction({
  name: 'upsert-knowledge',
  input: inWorkspace.extend({
    entities: z
      .array(z.object({ canonical_name: name, type: z.string().default('entity') }))
      .max(500),
    /** They are others than those that have these as further names: each of them takes its name. */
    son_nuevas: z.boolean().default(false),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, outside, workspaceId, input, announce }) {
    const acting = { workspaceId, userId: user.id, outside };
    const { entities, son_nuevas: areNew } = input;
    // The names are freed before ensureEntities looks them up, as a name still held as an alias
    // could lead it to the entity that has it. Without `son_nuevas` the loop runs over an empty
    // list and aliases stay where they are.
    for (const { canonical_name } of areNew ? entities : []) {
      announce('knowledge_entities', 'UPDATE', await freeAlias(db, acting, canonical_name));
    }
    // `ids` is read by position below: the id at index 2 belongs to the entity at index 2 of the
    // input, so the two lists must keep the same order.
    const { ids, created, confirmed, recaps } = await ensureEntities(db, acting, entities);
    // What nobody had confirmed is what whoever makes it says.
    for (const [index, id] of areNew ? ids.entries() : []) {
      if (!confirmed.includes(id)) continue;
      // The input schema takes this type as a plain string, unlike the other calls that use
      // `type`, so it is normalised by hand here.
      const given = normalizarTipoDeEntidad(entities[index]?.type);
      await changeFields(db, acting, id, { type: given });
    }
    announce('knowledge_entities', 'INSERT', created);
    announce('knowledge_entities', 'UPDATE', confirmed);
    announce('meetings', 'UPDATE', recaps);
    return readEntities(db, user.id, ids);
  },
});

const changesOfEntity = inWorkspace.extend({
  id: itemId,
  canonical_name: name.optional(),
  reescribir: flag.default(true),
  confirmar: flag.default(false),
  type: type.optional(),
  context: text.nullish(),
  /** What it grew from: what somebody else wrote in it since stays. */
  context_base: text.nullish(),
  description: text.nullish(),
  is_favorite: z.boolean().optional(),
  relations_cache: z.record(z.string(), z.unknown()).nullish(),
  ...told,
});

/**
 * Makes the change itself and is reached through updateKnowledgeEntity. It keeps `call` whole
 * because tellLinked needs its services and its afterCommit.
 */
const changeEntity = serverFunction({
  name: 'update-knowledge-entity',
  input: changesOfEntity,
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ input, ...call }) {
    const { db, user, outside, workspaceId, announce } = call;
    // These two lines peel off whatever steers the change rather than being written. What remains
    // in `fields` goes to changeFields as it is, so a new input that is no column has to be taken
    // out here too.
    const { workspace_id: _, id: asked, account, guests, ...changes } = input;
    const { canonical_name, reescribir, confirmar, context_base: base, ...fields } = changes;
    const acting = { workspaceId, userId: user.id, outside };
    // Read before anything changes: `before` is compared at the end with whoever is linked then,
    // and `context` is the stored text that the sent one is merged with.
    const { linked_user_id: before, context } = await entityToChange(db, workspaceId, asked);
    // Merging needs both a text and its base. Without a base the sent text replaces the stored
    // one, and a null context skips the merge and is passed on as null.
    if (fields.context != null && base != null) {
      fields.context = mergePlainText(fields.context, base, context ?? '');
    }
    // Confirming may answer another id than the one asked for, so later steps work on `id`, and
    // `asked` serves to notice the difference.
    const id = confirmar ? await confirmEntity(db, acting, asked) : asked;
    // Null counts as given and undefined does not: a request with just a new name writes no
    // fields, while one with `description: null` does.
    const given = Object.values(fields).some((value) => value !== undefined);
    if (given) await changeFields(db, acting, id, fields);
    const renamed = canonical_name
      ? await renameEntity(db, acting, id, canonical_name, { rewrite: reescribir, account, guests })
      : null;

    const now = await readEntity(db, user.id, renamed?.id ?? id);
    announce('knowledge_entities', 'UPDATE', [now.id, ...(renamed?.freed ?? [])]);
    if (now.id !== asked) announce('knowledge_entities', 'DELETE', [asked]);
    // Nothing is told while the entity and its linked account are both the same as before.
    // Otherwise the former and the present account both hear of it, and one that is both hears
    // once.
    if (now.id !== asked || now.linked_user_id !== before) {
      tellLinked(call, before, now.linked_user_id);
    }
    // `fundida_en` appears only where another entity is answered: asking for 5 and ending in 9
    // gives id 9 with `fundida_en` 9, and the caller can let go of 5.
    const entity = { ...now, ...(now.id === asked ? {} : { fundida_en: now.id }) };
    return { entity, renamed: renamed && { renaming: renamed.renaming } };
  },
});

/**
 * Answers the entity as it is now, which is another one where the change made two into one. A new name stands in the past
 * as well by then: that takes a while, and holds up nobody.
 */
export const updateKnowledgeEntity = serverFunction({
  name: 'update-knowledge-entity',
  method: 'PATCH',
  input: changesOfEntity.extend({ request_id: requestId }),
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  async run({ db, input, workspaceId, ...visit }) {
    // The change runs as a call of its own, and no transaction is held around this one, so the
    // long pass over the past comes after the change instead of being part of it.
    const { entity, renamed } = await changeEntity.runFor(visit, input);
    const renaming = renamed?.renaming;
    if (renaming) await finishRenamings(visit.services, workspaceId);
    // Counted once finishRenamings is through. A new name without a `renaming` answers 0 notes,
    // and a change without a new name has no `refactor` at all.
    const notas = renaming ? await renamedDays(db, renaming) : 0;
    return { ...entity, ...(renamed ? { refactor: { texto: { notas } } } : {}) };
  },
});

export const mergeKnowledgeEntities = serverFunction({
  name: 'merge-knowledge-entities',
  input: inWorkspace.extend({ source_id: itemId, target_id: itemId, ...told }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ input, ...call }) {
    const { db, user, workspaceId, announce } = call;
    const { source_id, target_id, account, guests } = input;
    const agreed = { account, guests };
    const acting = { workspaceId, userId: user.id };
    // From here on the ids and linked accounts are those the merge answers, `from` being the one
    // that goes and `into` the one that stays.
    const { from, into } = await mergeEntities(db, acting, source_id, target_id, agreed);
    announce('knowledge_entities', 'DELETE', [from.id]);
    announce('knowledge_entities', 'UPDATE', [into.id]);
    tellLinked(call, from.linked_user_id, into.linked_user_id);
    return { merged: await readEntity(db, user.id, into.id) };
  },
});

/** Undoes what a merge or a new name has made one: a further name becomes an entity of its own. */
export const separateKnowledgeEntity = serverFunction({
  name: 'separate-knowledge-entity',
  input: inWorkspace.extend({ id: itemId, alias: name }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, outside, workspaceId, input: { id, alias }, announce }) {
    const acting = { workspaceId, userId: user.id, outside };
    // `own` need not be a new entity, which is why `isNew` decides between insert and update.
    // `moved` pairs each table with its rows that went over to it.
    const { id: own, isNew, moved } = await separateName(db, acting, id, alias);
    announce('knowledge_entities', 'UPDATE', [id]);
    announce('knowledge_entities', isNew ? 'INSERT' : 'UPDATE', [own]);
    for (const [table, rows] of moved) announce(table, 'UPDATE', rows);
    return readEntity(db, user.id, own);
  },
});

/** To the trash. */
export const deleteKnowledgeEntity = serverFunction({
  name: 'delete-knowledge-entity',
  method: 'DELETE',
  input: inWorkspace.extend({ id: itemId }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ input: { id }, ...call }) {
    const { db, user, workspaceId, announce } = call;
    // Read while the entity still stands, because the history entry and the linked account are
    // taken from it after it has been discarded.
    const entity = await entityToChange(db, workspaceId, id);
    if (entity.self_of) refuse(409, 'Esa persona es parte del equipo.');
    await db.run(sql`update knowledge_entities set self_of = null where id = ${id}`);
    await discard(db, 'knowledge_entities', id, user.id);
    await noteHistory(db, { workspaceId, userId: user.id, accion: 'eliminada' }, entity);
    announce('knowledge_entities', 'DELETE', [id]);
    tellLinked(call, entity.linked_user_id);
  },
});

/** Answers a proposal to take somebody or something into the atlas that recaps name. */
export const applyEntitySuggestion = serverFunction({
  name: 'apply-entity-suggestion',
  input: inWorkspace.extend({ type, name, action: z.enum(['accept', 'dismiss']) }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, workspaceId, input, announce }) {
    if (input.action === 'dismiss') {
      // Dismissing the same name twice leaves one row, as the conflict is ignored. The normalised
      // name is the key, so accepting must normalise in the same way to find it.
      await db.run(sql`
        insert into dismissed_entity_names (workspace_id, type, name_key)
        values (${workspaceId}, ${input.type}, ${normalizarNombre(input.name)})
        on conflict do nothing`);
      const forgotten = await forgetUnconfirmed(db, workspaceId, normalizarNombre(input.name));
      announce('knowledge_entities', 'DELETE', forgotten);
      return null;
    }
    // Accepting takes back an earlier dismissal of the name, whatever type it was dismissed under,
    // since the type is not part of the condition.
    await db.run(sql`
      delete from dismissed_entity_names
      where workspace_id = ${workspaceId} and name_key = ${normalizarNombre(input.name)}`);
    const given = { canonical_name: input.name, type: input.type };
    const { ids, created } = await ensureEntities(db, { workspaceId, userId: user.id }, [given]);
    const mentions = await mentionsOf(db, workspaceId, [input.name]);
    // Tags the workspace's meetings outside the trash whose transcription or summary mentions the
    // name. Pairs that exist already are skipped and not returned, so `tagged` holds just the
    // newly tagged meetings and no others are announced.
    const tagged = await db.ids(sql`
      insert into meeting_entities (meeting_id, entity_id)
      select meetings.id, entity_id from meetings, unnest(${ids}::bigint[]) as entity_id
      where workspace_id = ${workspaceId} and deleted_at is null
        and (${mentions.isIn(sql`transcription`)} or ${mentions.isIn(sql`summary`)})
      on conflict do nothing returning meeting_id as id`);
    announce('knowledge_entities', created.length > 0 ? 'INSERT' : 'UPDATE', ids);
    announce('meetings', 'UPDATE', tagged);
    return readEntities(db, user.id, ids);
  },
});
