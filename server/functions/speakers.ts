import { z } from 'zod';
import type { VoiceFingerprint, Voiceprint } from '../../src/records/voice';
import { requireEntities } from '../atlas/entities';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { serverFunction, topLevel } from '../frame';
import { inWorkspace, itemId, text } from '../input';
import { blendVoices } from '../recaps/voices';
import { can, canWith } from '../rights';

const vector = z.array(z.number()).min(1).max(4096);

/** The voices of a workspace's people. */
export const manageVoiceprints = serverFunction({
  name: 'manage-voiceprints',
  input: z.discriminatedUnion('action', [
    inWorkspace.extend({ action: z.literal('list') }),
    inWorkspace.extend({
      action: z.literal('upsert'),
      knowledge_entity_id: itemId.nullable().default(null),
      label: text.default(''),
      embedding: vector,
      weight: z.number().positive().max(1000).default(1),
    }),
    z.object({ action: z.literal('delete'), id: itemId }),
  ]),
  right: (input) =>
    input.action === 'delete'
      ? canWith('write', 'voiceprints', input.id)
      : can(input.action === 'list' ? 'read' : 'write', input.workspace_id),
  async run({ db, workspaceId, input }) {
    switch (input.action) {
      case 'list':
        return topLevel({
          items: await db.many<Voiceprint>(sql`
            select id, workspace_id, knowledge_entity_id, label, embedding, weight
            from voiceprints where workspace_id = ${workspaceId} order by id`),
        });
      case 'upsert':
        return topLevel({ item: await keepVoice(db, workspaceId, input) });
      case 'delete':
        await db.run(sql`delete from voiceprints where id = ${input.id}`);
    }
  },
});

type GivenVoice = Pick<Voiceprint, 'knowledge_entity_id' | 'label' | 'embedding' | 'weight'>;

/** A person has one voice, which every recap that they are found in makes more certain. */
async function keepVoice(
  db: Database,
  workspaceId: string,
  given: GivenVoice,
): Promise<Voiceprint> {
  const { knowledge_entity_id: person, label } = given;
  if (person !== null) await requireEntities(db, workspaceId, [person]);
  const known = await db.maybe<Voiceprint>(sql`
    select embedding, weight from voiceprints
    where workspace_id = ${workspaceId} and knowledge_entity_id = ${person} for update`);
  const { embedding, weight } = known ? blendVoices(known, given) : given;
  return db.one<Voiceprint>(sql`
    insert into voiceprints (workspace_id, knowledge_entity_id, label, embedding, weight)
    values (${workspaceId}, ${person}, ${label}, ${json(embedding)}, ${weight})
    on conflict (workspace_id, knowledge_entity_id) do update
      set label = excluded.label, embedding = excluded.embedding, weight = excluded.weight,
        updated_at = now()
    returning id, workspace_id, knowledge_entity_id, label, embedding, weight`);
}

/** The signed-in person's own voice. Nobody else ever reads it. */
export const ownVoice = serverFunction({
  name: 'huella-de-voz',
  input: z.discriminatedUnion('accion', [
    z.object({
      accion: z.literal('guardar'),
      aparato: z.enum(['telefono', 'escritorio']),
      embedding: vector,
      modelo: z.string().max(100),
      idioma: z.string().max(20),
      frases: z.number().int().positive(),
      version: z.string().max(100),
    }),
    z.object({ accion: z.literal('leer') }),
    z.object({ accion: z.literal('borrar') }),
  ]),
  async run({ db, user, input }) {
    const fields = sql`aparato, embedding, modelo, idioma, frases, version, updated_at`;
    if (input.accion === 'leer') {
      const huellas = await db.many<VoiceFingerprint>(
        sql`select ${fields} from voice_fingerprints where user_id = ${user.id}`,
      );
      return topLevel({ huellas });
    }
    await db.run(sql`delete from voice_fingerprints where user_id = ${user.id}`);
    if (input.accion === 'borrar') return topLevel({});

    const { aparato, embedding, modelo, idioma, frases, version } = input;
    const huella = await db.one<VoiceFingerprint>(sql`
      insert into voice_fingerprints (user_id, aparato, embedding, modelo, idioma, frases, version)
      values (${user.id}, ${aparato}, ${json(embedding)}, ${modelo}, ${idioma}, ${frases}, ${version})
      returning ${fields}`);
    return topLevel({ huella });
  },
});
