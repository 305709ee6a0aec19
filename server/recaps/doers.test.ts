import { expect, test } from 'vitest';
import { atlasOf } from '../atlas/known';
import { partsOfLine } from './doers';
import { hear, newNamesIn } from './gather';
import { spokenSentences } from './transcript';

test.each([
  ['Ana: mandar la propuesta a Acme (→ 13/03)', 'mandar la propuesta a Acme', ['Ana']],
  ['Send the photos (Helen and Tom, 19 Jan)', 'Send the photos', ['Helen', 'Tom']],
  ['Mandar las fotos al inspector: Raúl', 'Mandar las fotos al inspector', ['Raúl']],
  ['Mandar el contrato — Inés de la Torre 15/01', 'Mandar el contrato', ['Inés de la Torre']],
  ['Armar el informe (Raúl, antes del almuerzo)', 'Armar el informe', ['Raúl']],
  ['Pagar el alquiler (15/01)', 'Pagar el alquiler', []],
  ['Comprar: Pan', 'Comprar: Pan', []],
  ['Mandar el plan (versión 2)', 'Mandar el plan (versión 2)', []],
  ['Reunión con Acme: confirmar la hora', 'Reunión con Acme: confirmar la hora', []],
])('«%s» says «%s»', (line, told, doers) => {
  expect(partsOfLine(line)).toEqual({ told, doers });
});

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
