import { expect, test } from 'vitest';
import { nombreDeHablante, normalizarVector, productoPunto } from '../../records/voice';
import { hablanteConMasSolape } from './turns';
import {
  fijarVoiceprints,
  voiceprintDeRegistro,
  voiceprintMasParecido,
  voiceprintsFijadas,
} from './voiceprints';

const segments = [
  { start: 0, end: 4, speaker: 0 },
  { start: 4, end: 9, speaker: 2 },
  { start: 9, end: 11, speaker: 1 },
];

test.each([
  [{ start: 3, end: 6 }, 2],
  [{ start: 3, end: 5 }, 0],
  [{ start: 11, end: 12 }, -1],
  [{ start: 5, end: 5 }, -1],
])('during %j speaks %i', (span, speaker) =>
  expect(hablanteConMasSolape(span, segments)).toBe(speaker),
);

test('a speaker without a name has a letter', () => {
  const names = ['Ana', ''];
  expect([0, 1, 2].map((speaker) => nombreDeHablante(speaker, names))).toEqual([
    'Ana',
    'Speaker B',
    'Speaker C',
  ]);
});

test('speakers are compared with the voices of known people alone', () => {
  const ana = { id: 1, knowledge_entity_id: 7, label: 'Ana', embedding: [3, 4] };
  fijarVoiceprints([ana, { id: 2, knowledge_entity_id: null }, { id: 3 }, null]);
  expect(voiceprintsFijadas()).toEqual([ana]);
  fijarVoiceprints({ error: 'x' });
  expect(voiceprintsFijadas()).toEqual([]);
});

test('a stored voice has one length, whatever form it was stored in', () => {
  expect(voiceprintDeRegistro({ id: 1, vector: [3, 4], name: 'Ana' })).toEqual({
    vec: [0.6, 0.8],
    name: 'Ana',
    id: 1,
    knowledge_entity_id: null,
  });
  expect(voiceprintDeRegistro({ id: 1 })).toMatchObject({ vec: [], name: 'Hablante' });
  expect(normalizarVector([0, 0])).toEqual([0, 0]);
  expect(productoPunto([0.6, 0.8], [0.6, 0.8, 5])).toBeCloseTo(1);
});

test('a voice is that of the known person who sounds most alike, if it is alike enough', () => {
  const voice = (id: number, similarity: number, person: number | null = id) => ({
    id,
    knowledge_entity_id: person,
    label: `Voz ${id}`,
    embedding: [similarity, Math.sqrt(1 - similarity ** 2)],
  });
  const match = (...list: Parameters<typeof voiceprintDeRegistro>[0][]) =>
    voiceprintMasParecido([2, 0], { list })?.id ?? null;
  expect(match(voice(1, 0.72))).toBe(1);
  expect(match(voice(1, 0.71))).toBeNull();
  expect(match(voice(1, 0.8), voice(2, 0.9), voice(3, 0.9), voice(4, 1, null))).toBe(2);
  expect(match({ id: 1, knowledge_entity_id: 1, embedding: [] })).toBeNull();
});
