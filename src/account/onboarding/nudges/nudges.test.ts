// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { type NudgeContext, nudgesForNow, posponerNudge } from './nudges';

const MINUTE = 60_000;
const NOW = Date.UTC(2027, 0, 4, 12);
const LONG_AGO = 0;

beforeEach(() => {
  localStorage.clear();
  vi.setSystemTime(NOW);
});

const ids = (
  context: Partial<NudgeContext>,
  { inactive = 0, lastShown = LONG_AGO, later = 0 } = {},
) =>
  nudgesForNow(
    { activeTab: 'tasks', hasRecaps: null, openType: null, ...context },
    { now: NOW + later, lastActivity: NOW + later - inactive, lastShown },
  ).map(({ id }) => id);

const BOTH = ['feat-canvas', 'feat-atlas'];

it.each([
  ['any of the tips that count alike', ids, {}, {}, BOTH],
  ['no tip for the section that is open', ids, { activeTab: 'canvas' }, {}, ['feat-atlas']],
  ['the weightier one in a document', ids, { openType: 'document' }, {}, ['feat-ai-edit']],
  ['no second tip within four minutes', ids, {}, { lastShown: NOW - 3 * MINUTE }, []],
  ['another tip after four minutes', ids, {}, { lastShown: NOW - 4 * MINUTE }, BOTH],
  [
    'the first recording in a quiet moment, also right after a tip',
    ...[ids, { hasRecaps: false }, { inactive: 40_000, lastShown: NOW - MINUTE }],
    ['recap-onboarding'],
  ],
  ['a tip while somebody works', ids, { hasRecaps: false }, { inactive: 39_000 }, BOTH],
  ['no first recording while nobody knows', ids, { hasRecaps: null }, { inactive: MINUTE }, BOTH],
  ['no first recording for who has some', ids, { hasRecaps: true }, { inactive: MINUTE }, BOTH],
] as const)('%s', (_, read, context, times, expected) => {
  expect(read(context, times)).toEqual(expected);
});

it('stays away as long as was decided last', () => {
  posponerNudge('feat-canvas', 10);
  posponerNudge('feat-canvas', 4);
  const day = 24 * 60 * MINUTE;
  expect(ids({}, { later: 4 * day - 1 })).toEqual(['feat-atlas']);
  expect(ids({}, { later: 4 * day })).toEqual(BOTH);
});

it.each(['not json', '[]', '{"feat-canvas":null,"feat-atlas":{"until":"soon"}}'])(
  'takes an unreadable memory for none: %s',
  (stored) => {
    localStorage.setItem('qv:nudges:v2', stored);
    expect(ids({})).toEqual(BOTH);
  },
);
