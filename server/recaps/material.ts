import { textoPlano } from '../../src/records/lines/noteText';
import type { Meeting } from '../../src/records/meeting';
import { type KnownAtlas, knownAtlas } from '../atlas/known';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { writtenIn } from '../dateOrder';
import { readTexts } from '../longTexts/read';
import { refuse } from '../refusal';
import { dayIn, zoneOfRecap } from './day';
import type { HeardSentence } from './gather';
import { languageOf } from './language';

type Stored = Pick<
  Meeting,
  | 'id'
  | 'workspace_id'
  | 'name'
  | 'date'
  | 'created_at'
  | 'language'
  | 'duration_minutes'
  | 'transcription'
  | 'transcription_diarized'
  | 'screen_description'
  | 'user_notes'
  | 'summary'
>;

/** A recap as everything that works on its words reads it. */
export interface RecapMaterial extends Stored {
  /** The day of the meeting, by the clocks of whoever recorded it. */
  day: string;
  /** How its workspace writes 2/3. */
  isMonthFirst: boolean;
  zone: string;
  /** Whom the transcript calls "Yo", as the atlas writes them. */
  recorder: string | null;
  written: 'es' | 'en';
  /** The transcript, the one with speakers where there is one, in which "Yo" has a name. */
  spoken: string;
  /** What somebody noted down during the meeting, as plain lines. */
  notes: string;
  atlas: KnownAtlas;
  /** What was noted down comes first: somebody meant it. */
  sentences: HeardSentence[];
}

const OWN_LINE = /^(\[\d+:\d{2}\] )?Yo:/gm;

/** A transcript in which "Yo" has a name, where that is known. */
export const withRecorder = (spoken: string, recorder: string | null): string =>
  recorder ? spoken.replace(OWN_LINE, (_, time = '') => `${time}${recorder}:`) : spoken;

/** The name of whoever recorded a recap, in the atlas of its workspace. */
export const recorderOf = sql`(
  select canonical_name from knowledge_entities entity
  where entity.workspace_id = meetings.workspace_id and entity.deleted_at is null
    and meetings.created_by in (self_of, linked_user_id)
  order by self_of nulls last limit 1)`;

export async function recapMaterial(db: Database, id: number): Promise<RecapMaterial> {
  const stored = await db.maybe<Stored>(sql`
    select id, workspace_id, name, date, created_at, language, duration_minutes, transcription,
      transcription_diarized, screen_description, user_notes, summary
    from meetings where id = ${id} and deleted_at is null`);
  if (!stored) return refuse(404, 'No existe o ya no está.');
  const atlas = await knownAtlas(db, stored.workspace_id);
  const spoken = stored.transcription_diarized?.trim() || (stored.transcription ?? '').trim();
  const zone = await zoneOfRecap(db, id);
  const { recorder } = await db.one<{ recorder: string | null }>(
    sql`select ${recorderOf} as recorder from meetings where id = ${id}`,
  );
  const written = await writtenIn(db, stored.workspace_id, dayIn(zone, stored.date));
  const { transcription, transcription_diarized, duration_minutes, user_notes } = stored;
  const notes = user_notes ?? '';
  const sentences = await readTexts(
    'heard',
    {
      recap: { transcription, transcription_diarized, duration_minutes },
      notes,
      entities: atlas.entities,
      day: written,
      recorder,
    },
    { db, workspaceId: stored.workspace_id, texts: [spoken, notes] },
  );
  return {
    ...stored,
    ...written,
    zone,
    recorder,
    written: languageOf(spoken, stored.language),
    spoken: withRecorder(spoken, recorder),
    notes: textoPlano(notes),
    atlas,
    sentences,
  };
}
