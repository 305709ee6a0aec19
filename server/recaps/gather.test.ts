import { expect, test } from 'vitest';
import { atlasOf } from '../atlas/known';
import { hear, newNamesIn, peopleIn } from './gather';
import { spokenSentences } from './transcript';

test('who speaks is known by their first name, unless somebody there bears the whole one', () => {
  const atlas = atlasOf([{ id: 1, canonical_name: 'Omar Sosa', aliases: [], type: 'person' }]);
  const speak = (transcription: string) => {
    const heard = hear(spokenSentences({ transcription }), atlas, '2027-01-05');
    const people = new Set(heard.map(({ speaker }) => speaker));
    return { people: [...people], news: newNamesIn(heard, atlas).map(({ name }) => name) };
  };
  expect(speak('Omar: Yo llamo al banco mañana.\nEva: Gracias. Omar dijo que sí.')).toEqual({
    people: ['Omar Sosa', 'Eva'],
    news: ['Eva'],
  });
  expect(speak('Omar: Yo llamo al banco mañana.\nOmar Sosa: Gracias.')).toEqual({
    people: ['Omar', 'Omar Sosa'],
    news: ['Omar'],
  });
});

test.each([
  ['Le pregunto a Sol por los afiches.', 'Sol Medina'],
  ['Hoy le mando la maqueta del salón a Sol.', 'Sol Medina'],
  ["Tom's in Denver till Wednesday.", 'Tom Baker'],
  ['Mañana Tom trae las llaves.', 'Tom Baker'],
  ['Sol todo el día. Tomé sol con José Tom. Tom Reed viene el lunes.', ''],
])('«%s» names %s by their first name', (transcription, names) => {
  const people = ['Sol Medina', 'Tom Baker'];
  const atlas = atlasOf(
    people.map((name, id) => ({ id, canonical_name: name, aliases: [], type: 'person' })),
  );
  const heard = hear(spokenSentences({ transcription }), atlas, '2027-01-05');
  expect(
    peopleIn(heard, atlas)
      .filter((name) => people.includes(name))
      .join(),
  ).toBe(names);
});
