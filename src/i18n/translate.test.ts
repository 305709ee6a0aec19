// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest';

/** The language is chosen when the module loads, so each case loads it anew. */
async function start(stored: string | null, languages: readonly string[]) {
  vi.resetModules();
  window.localStorage.clear();
  if (stored) window.localStorage.setItem('quorvanelle_language', stored);
  vi.spyOn(navigator, 'languages', 'get').mockReturnValue(languages);
  return import('./index');
}

beforeEach(() => {
  vi.restoreAllMocks();
});

describe('language at start', () => {
  it.each([
    ['en', ['es-AR'], 'en'],
    ['pt', ['en-GB'], 'en'],
    [null, ['pt-BR', 'en-US', 'es'], 'en'],
    [null, ['fr'], 'es'],
    [null, [], 'en'],
  ])('stored %s with a browser in %j gives %s', async (stored, languages, expected) => {
    vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-US');
    const { idiomaActual } = await start(stored, languages);
    expect(idiomaActual()).toBe(expected);
  });

  it.each([
    ['es', '02/03/2027'],
    ['en', 'Mar 2, 2027'],
  ])('in %s a day is written so that it is no other one', async (language, expected) => {
    const { escribirFecha } = await start(language, []);
    const parts = { day: '2-digit', month: '2-digit', year: 'numeric' } as const;
    expect(escribirFecha('2027-03-02', parts)).toBe(expected);
  });
});

it.each([
  [['en-GB', 'EN', 'english'], 'en'],
  [['es_AR'], 'es'],
  [['pt-BR', 'et', '', null, undefined], undefined],
])('normalises %j to %s', async (values, expected) => {
  const { normalizarIdioma } = await start(null, ['es']);
  for (const value of values) expect(normalizarIdioma(value)).toBe(expected);
});

describe('traducir', () => {
  it('keeps the Spanish text in Spanish', async () => {
    const { traducir } = await start('es', []);
    expect(traducir('es-AR')).toBe('es-AR');
    expect(traducir('{{n}} y {{otro}}', { n: 4, otro: 'más' })).toBe('4 y más');
  });

  it('finds exact keys in English, edge blanks and letter case included', async () => {
    const { traducir } = await start('en', []);
    const keys = ['es-AR', ' y ', 'y', 'X'];
    expect(keys.map((key) => traducir(key))).toEqual(['en-US', ' and ', 'and', 'W']);
    expect(traducir('constructor')).toBe('constructor');
  });

  it('fills placeholders once, as plain text, and leaves the caller’s own markers', async () => {
    const { traducir } = await start('en', []);
    expect(traducir('Sin traducción: {{año}}, {{año}}', { año: '{{año}} $&' })).toBe(
      'Sin traducción: {{año}} $&, {{año}} $&',
    );
    expect(traducir('Máximo {n} cosas {{n}}.', { n: 3 })).toBe('Máximo {n} cosas 3.');
    expect(traducir('Quedan {{n}}')).toBe('Quedan {{n}}');
  });
});

describe('cambiarIdioma', () => {
  it('stores the language and tells who listens', async () => {
    const { cambiarIdioma, idiomaActual } = await start('es', []);
    const { subscribeIdioma } = await import('./language');
    const heard = vi.fn();
    subscribeIdioma(heard);
    cambiarIdioma('es', { reload: false });
    cambiarIdioma('fr', { reload: false });
    expect(heard).not.toHaveBeenCalled();
    cambiarIdioma('EN', { reload: false });
    expect(heard).toHaveBeenCalledOnce();
    expect(idiomaActual()).toBe('en');
    expect(window.localStorage.getItem('quorvanelle_language')).toBe('en');
  });
});
