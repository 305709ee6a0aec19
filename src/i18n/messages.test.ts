import { expect, it } from 'vitest';

const fragments = import.meta.glob<Record<string, string>>('../**/messages.en.ts', {
  eager: true,
  import: 'default',
});
const sources = import.meta.glob<string>(['../**/*.{ts,tsx}', '!../**/*.test.{ts,tsx}'], {
  eager: true,
  query: '?raw',
  import: 'default',
});
const serverSources = import.meta.glob<string>(
  ['../../server/**/*.ts', '!../../server/**/*.test.ts'],
  { eager: true, query: '?raw', import: 'default' },
);

const entries = Object.entries(fragments).flatMap(([file, fragment]) =>
  Object.entries(fragment).map(([text, english]) => ({ file, text, english })),
);
const english = new Map(entries.map((entry) => [entry.text, entry.english]));

it('translates each text one way', () => {
  expect(entries.filter((entry) => english.get(entry.text) !== entry.english)).toEqual([]);
});

it('keeps placeholders, markers and edge blanks', () => {
  const shape = (text: string) => [
    text.match(/\{+\p{L}+\}+/gu)?.join() ?? '',
    text.match(/^\s*/)?.[0],
    text.match(/\s*$/)?.[0],
  ];
  const changed = entries.filter(
    (entry) => JSON.stringify(shape(entry.text)) !== JSON.stringify(shape(entry.english)),
  );
  expect(changed).toEqual([]);
});

it('has the English of every text that is written in a call of traducir', () => {
  const call = /\btraducir\(\s*(?:'((?:[^'\\\n]|\\.)*)'|"((?:[^"\\\n]|\\.)*)"|`([^`$\\]*)`)/g;
  const missing = Object.entries(sources).flatMap(([file, source]) =>
    [...source.matchAll(call)]
      .map(([, single, double, plain]) => unescaped(single ?? double ?? plain ?? ''))
      .filter((text) => !english.has(text))
      .map((text) => `${file}: ${text}`),
  );
  expect(missing).toEqual([]);
});

it('puts names into the quotation marks of the language', () => {
  const spanishOnly = Object.entries(sources).flatMap(([file, source]) =>
    [...source.matchAll(/«(?:<b>)?\$?\{[^{}]+\}(?:<\/b>)?»/g)].map(
      ([quoted]) => `${file}: ${quoted}`,
    ),
  );
  expect(spanishOnly).toEqual([]);
});

it('has the English of every sentence with which the server refuses something', () => {
  const refusal = /\b(?:refuse|new Refusal)\(\s*\d+,\s*'((?:[^'\\\n]|\\.)+\.)'/g;
  const missing = Object.entries(serverSources).flatMap(([file, source]) =>
    [...source.matchAll(refusal)]
      .map(([, text]) => unescaped(text ?? ''))
      .filter((text) => !english.has(text))
      .map((text) => `${file}: ${text}`),
  );
  expect(missing).toEqual([]);
});

function unescaped(text: string): string {
  return text.replace(/\\n/g, '\n').replace(/\\(.)/g, '$1');
}
