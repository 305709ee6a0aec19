import type { WrittenOn } from '../../src/records/lines/dates';
import type { Meeting } from '../../src/records/meeting';
import { atlasOf, type KnownEntity } from '../atlas/known';
import { type HeardSentence, hear, readNotes } from './gather';
import { type RuledSummary, ruleSummary } from './ruleSummary';
import { spokenSentences } from './transcript';

interface Meant {
  recap: Pick<Meeting, 'transcription' | 'transcription_diarized' | 'duration_minutes'>;
  notes: string;
  entities: readonly KnownEntity[];
  day: WrittenOn;
  recorder: string | null;
}

/** All that was noted down and said in a meeting. What was noted comes first: somebody meant it. */
export function heardIn({ recap, notes, entities, day, recorder }: Meant): HeardSentence[] {
  const atlas = atlasOf(entities);
  return [...readNotes(notes, atlas, day), ...hear(spokenSentences(recap), atlas, day, recorder)];
}

export const summaryByRules = ({
  entities,
  ...wanted
}: Omit<RuledSummary, 'atlas'> & { entities: readonly KnownEntity[] }): string =>
  ruleSummary({ ...wanted, atlas: atlasOf(entities) });
