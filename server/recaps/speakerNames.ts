import { z } from 'zod';
import { normalizarNombre } from '../../src/records/names';
import { askModelFor, hasModel, type ModelSettings, ORDINARY_SECONDS } from '../ai/model';
import type { KnownAtlas } from '../atlas/known';
import { spokenSentences } from './transcript';

/** By the letter of each speaker. */
export type SpeakerNames = Record<string, { name: string }>;

/** In one's own words: "soy Ana", "habla Bruno Sosa", "this is Eva". */
const INTRODUCTION =
  /(?:\b[Ss]oy|\b[Hh]abla|[Mm]e llamo|[Mm]i nombre es|\b[Tt]his is|\bI.m|\bI am|[Mm]y name is) (\p{Lu}\p{Ll}+(?: \p{Lu}\p{Ll}+)?)(?![\p{L}])/u;

export function introducedSpeakers(transcription: string, atlas: KnownAtlas): SpeakerNames {
  const names: SpeakerNames = {};
  for (const { text, speaker } of spokenSentences({ transcription })) {
    const letter = /^Speaker ([A-Z])$/.exec(speaker ?? '')?.[1];
    const said = INTRODUCTION.exec(text)?.[1];
    if (!letter || !said || names[letter]) continue;
    const known = atlas.of(said);
    if (!known || known.type === 'person') names[letter] = { name: known?.canonical_name ?? said };
  }
  return names;
}

const shape = z.record(z.string(), z.unknown());

/** Who the speakers of a transcript are, as far as the conversation tells. */
export async function inferSpeakers(
  settings: ModelSettings,
  transcription: string,
  atlas: KnownAtlas,
  signal: AbortSignal,
): Promise<SpeakerNames> {
  const introduced = introducedSpeakers(transcription, atlas);
  if (!hasModel(settings)) return introduced;
  const answer = await askModelFor(settings, shape, {
    task: 'The speakers of a transcript are called "Speaker A", "Speaker B" and so on. Find their names, by how they introduce and address each other. Answer {"A": "name or null", …}; null wherever it isn\'t certain.',
    material: { Transcript: [transcription.slice(0, 40_000)] },
    signal,
    within: ORDINARY_SECONDS,
  });
  const sentences = spokenSentences({ transcription });
  const said = sentences.map(({ text }) => text).join('\n');
  const guessed = Object.entries(answer).flatMap(([speaker, given]) => {
    const letter = /^(?:Speaker )?([A-Z])$/.exec(speaker)?.[1];
    const name = typeof given === 'string' ? given.trim() : '';
    const known = atlas.of(name);
    const isName = known ? known.type === 'person' : isSaid(name, said);
    return letter && !introduced[letter] && isName
      ? [{ letter, name: known?.canonical_name ?? name }]
      : [];
  });
  // Two speakers with one name would be one person from then on, in all that the recap holds.
  const labels = new Set(sentences.flatMap(({ speaker }) => speaker ?? []));
  const named = [...Object.values(introduced), ...guessed].map(({ name }) => name);
  const taken = [...labels, ...named].map(normalizarNombre);
  const isFree = (name: string) =>
    taken.filter((each) => each === normalizarNombre(name)).length === 1;
  return {
    ...Object.fromEntries(
      guessed.filter(({ name }) => isFree(name)).map(({ letter, name }) => [letter, { name }]),
    ),
    ...introduced,
  };
}

/** Models have a word for somebody whom they don't know, too. */
const isSaid = (name: string, said: string) =>
  /^\p{Lu}/u.test(name) && ` ${said.replace(/[^\p{L}\p{N}]+/gu, ' ')} `.includes(` ${name} `);
