import type { OwnPart } from '../../src/records/ownPart';
import { plegar } from '../../src/records/search';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import type { HeardSentence } from './gather';
import { recapMaterial } from './material';

const TEXTS = {
  es: { said: 'Lo que dijiste', named: 'Te nombraron', tasks: 'Quedó para vos' },
  en: { said: 'What you said', named: 'You were named', tasks: 'Left for you' },
};

/** Somebody's own lines would fill the whole panel: those that say something are enough. */
const MOST_SAID = 30;

/** What of a recap is the reader's: what they said, where they were named, what is theirs to do. */
export async function ownPartOf(db: Database, userId: string, id: number): Promise<OwnPart> {
  const recap = await recapMaterial(db, id);
  const { workspace_id: workspaceId } = recap;
  const own = await db.maybe<{ id: number; names: string[] }>(sql`
    select id, canonical_name || aliases as names from knowledge_entities
    where workspace_id = ${workspaceId} and deleted_at is null and ${userId} in (self_of, linked_user_id)`);
  const { recorded, edited, edited_hash } = await db.one<{
    recorded: boolean;
    edited: string | null;
    edited_hash: string | null;
  }>(sql`
    select coalesce(created_by = ${userId}, false) as recorded,
      content as edited, md5(content) as edited_hash
    from meetings left join own_parts on meeting_id = meetings.id and user_id = ${userId}
    where meetings.id = ${id}`);
  const tareas = await db.many<OwnPart['tareas'][number]>(sql`
    select id, title as titulo from tasks
    where source_meeting_id = ${id} and deleted_at is null and not milestone
      and (assignee_entity_id = ${own?.id ?? null} or id in (
        select task_id from task_entities where entity_id = ${own?.id ?? null}))
    order by id`);

  // "Yo" is whoever recorded the meeting.
  const isMe = (name: string) => own !== null && recap.atlas.personCalled(name)?.id === own.id;
  // Colleagues call each other by their first names.
  const firstNames = (own?.names ?? []).flatMap((name) => name.split(' ')[0] ?? []).filter(isMe);
  const names = new Set(
    [...(own?.names ?? []), ...firstNames, ...(recorded ? ['yo'] : [])].map(plegar),
  );
  const isOwn = ({ speaker }: HeardSentence) => speaker !== null && names.has(plegar(speaker));
  const isNamed = ({ text, entities }: HeardSentence) =>
    entities.some((entity) => entity.id === own?.id) ||
    (text.match(/\p{Lu}\p{L}+/gu) ?? []).some((word) => firstNames.includes(word));
  const said = recap.sentences.filter((each) => isOwn(each) && each.clarity === 2);
  const named = recap.sentences.filter((each) => !isOwn(each) && isNamed(each));
  const dicho = said.slice(0, MOST_SAID).map(momentOf);
  const menciones = named.map(momentOf);
  const texts = TEXTS[recap.written];
  const group = (title: string, lines: readonly string[]) =>
    lines.length > 0 ? [`## ${title}`, ...lines.map((line) => `- ${line}`), ''] : [];
  const contenido = [
    ...group(
      texts.tasks,
      tareas.map(({ titulo }) => titulo),
    ),
    ...group(
      texts.named,
      menciones.map(({ texto }) => texto),
    ),
    ...group(
      texts.said,
      dicho.map(({ texto }) => texto),
    ),
  ].join('\n');
  return {
    contenido: edited ?? (contenido.trim() || null),
    contenido_hash: edited_hash,
    dicho,
    menciones,
    tareas,
  };
}

const momentOf = ({ text, speaker, second }: HeardSentence): OwnPart['dicho'][number] => ({
  texto: text,
  de: speaker,
  segundo: second,
});
