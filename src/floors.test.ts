import { dirname, join } from 'node:path/posix';
import { expect, it } from 'vitest';

/** Floors, lowest first. Whoever stands on one imports from it or from below. */
const FLOORS = [
  ['records', 'i18n', 'platform'],
  ['backend', 'ui'],
  ['actionItems', 'editor', 'entities', 'items', 'taskPieces'],
  [
    'account',
    'atlas',
    'calendar',
    'canvas',
    'capture',
    'clips',
    'daily',
    'devices',
    'docs',
    'files',
    'recaps',
    'settings',
    'sharing',
    'tasks',
    'workstreams',
  ],
  ['workspace'],
  ['shell'],
  // What runs in threads of its own: nobody imports it.
  ['workers'],
];
const SECTIONS = 3;

const sources = import.meta.glob<string>(['./**/*.{ts,tsx}', '!./**/*.test.*'], {
  query: '?raw',
  import: 'default',
  eager: true,
});

/** What a section shows to others: its own index, or that of a folder in it. */
const isDoor = (path: string) =>
  path.split('/').length <= 2 && ['ts', 'tsx'].some((end) => `./${path}/index.${end}` in sources);

const roomOf = (path: string) => (path.includes('/') ? (path.split('/')[0] ?? '') : '');
const floorOf = (room: string) => FLOORS.findIndex((rooms) => rooms.includes(room));

/** Files outside of every room start the application, and may reach everywhere. */
const imports = Object.entries(sources).flatMap(([file, source]) => {
  const from = file.slice(2);
  return [...source.matchAll(/(?:from|import\()\s*'(\.[^']+)'/g)].map(([, path = '']) => ({
    from,
    to: join(dirname(from), path),
  }));
});

it('has a floor for every room', () => {
  const rooms = new Set(Object.keys(sources).map((file) => roomOf(file.slice(2))));
  expect([...rooms].filter((room) => room && floorOf(room) < 0)).toEqual([]);
});

it('imports from the own floor or from below, and of another section only its door', () => {
  const wrong = imports.filter(({ from, to }) => {
    const [own, other] = [roomOf(from), roomOf(to) || to];
    if (!own || own === other || floorOf(other) < 0) return false;
    if (floorOf(other) > floorOf(own)) return true;
    return floorOf(own) === SECTIONS && floorOf(other) === SECTIONS && !isDoor(to);
  });
  expect(wrong.map(({ from, to }) => `${from} → ${to}`)).toEqual([]);
});
