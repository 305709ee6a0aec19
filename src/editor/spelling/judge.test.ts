import { readFile } from 'node:fs/promises';
import { loadModule } from 'hunspell-asm';
import { beforeAll, expect, test } from 'vitest';
import { accentedForm, type Dictionaries, isRight, suggestion } from './judge';

let dictionaries: Dictionaries;
beforeAll(async () => {
  const factory = await loadModule();
  const open = async (language: string) => {
    const [affixes, words] = await Promise.all(
      ['aff', 'dic'].map(async (end) => {
        const bytes = await readFile(`node_modules/dictionary-${language}/index.${end}`);
        return factory.mountBuffer(new Uint8Array(bytes), `${language}.${end}`);
      }),
    );
    return factory.create(affixes ?? '', words ?? '');
  };
  dictionaries = { es: await open('es'), en: await open('en') };
});

test.each([
  'canción',
  'tomá',
  'Tenés',
  'decí',
  'decile',
  'pasámelo',
  'hacelo',
  'contame',
  'dámelo',
  'meeting',
  'Madrid',
  'Monday',
  'cancio\u0301n',
])('%s is right', (word) => expect(isRight(word, dictionaries)).toBe(true));

test.each([
  ['cancion', 'canción'],
  ['Cancion', 'Canción'],
  ['mésa', 'mesa'],
  ['atenticacion', 'autentificación'],
  ['holaa', null],
])('%s is wrong; in its place: %s', (word, right) => {
  expect(isRight(word, dictionaries)).toBe(false);
  expect(accentedForm(word, dictionaries) ?? suggestion(word, dictionaries)).toBe(right);
});
