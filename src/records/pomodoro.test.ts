import { describe, expect, test } from 'vitest';
import {
  clampMinutes,
  idleTimer,
  interruptedBlock,
  pauseTimer,
  resumeTimer,
  rollOver,
  skipPhase,
  startTimer,
} from './pomodoro';

const MIN = 60_000;
const START = Date.parse('2027-01-01T10:00:00Z');
const at = (minutes: number) => START + minutes * MIN;
const running = startTimer({ focusMin: 25, breakMin: 5 }, START);

describe('phases that ended while nobody looked', () => {
  test('70 minutes later the third focus phase runs, and four blocks were done', () => {
    const { state, finished } = rollOver(running, at(70));
    expect(state).toMatchObject({ fase: 'foco', inicioMs: at(60), finMs: at(85) });
    expect(finished.map(({ fase, inicioMs, finMs }) => [fase, inicioMs, finMs])).toEqual([
      ['foco', at(0), at(25)],
      ['descanso', at(25), at(30)],
      ['foco', at(30), at(55)],
      ['descanso', at(55), at(60)],
    ]);
  });

  test('after five hours only the first six blocks count', () => {
    const { state, finished } = rollOver(running, at(300));
    expect(finished).toHaveLength(6);
    expect(state).toMatchObject({ fase: 'foco', finMs: at(325) });
  });

  test('phases without length end too', () => {
    const broken = { ...running, focusMs: 0, breakMs: 0, finMs: START };
    expect(rollOver(broken, at(1)).state.finMs).toBe(START);
  });

  test('nothing changes before the end, while paused or while idle', () => {
    const paused = pauseTimer(running, at(10));
    const idle = idleTimer({ focusMin: 25, breakMin: 5 });
    expect(rollOver(running, at(24)).state).toBe(running);
    expect(rollOver(paused, at(99)).state).toBe(paused);
    expect(rollOver(idle, at(99)).state).toBe(idle);
  });
});

test('a pause moves the end and travels with the block', () => {
  const paused = pauseTimer(running, at(15));
  expect(paused).toMatchObject({ finMs: null, restanteMs: 10 * MIN });
  const resumed = resumeTimer(paused, at(18));
  expect(resumed).toMatchObject({ finMs: at(28), restanteMs: null, pausaMs: 3 * MIN });
  expect(rollOver(resumed, at(28)).finished).toMatchObject([
    { pausaMs: 3 * MIN, completado: true },
  ]);
  expect(interruptedBlock(paused, at(20))).toMatchObject({
    inicioMs: at(0),
    finMs: at(20),
    pausaMs: 5 * MIN,
    completado: false,
  });
  // The clock was set back meanwhile.
  expect(resumeTimer(paused, at(5)).pausaMs).toBe(0);
});

test('skipping keeps a running timer running and a paused one paused', () => {
  expect(skipPhase(running, at(1))).toMatchObject({ fase: 'descanso', finMs: at(6) });
  const paused = skipPhase(pauseTimer(running, at(1)), at(2));
  expect(paused).toMatchObject({
    fase: 'descanso',
    finMs: null,
    restanteMs: 5 * MIN,
    pausaMs: 0,
  });
  expect(resumeTimer(paused, at(9)).pausaMs).toBe(7 * MIN);
});

test.each([
  [0, 1],
  [999, 180],
  ['30', 30],
  [12.6, 13],
  ['', 25],
  ['  ', 25],
  [null, 25],
  ['veinte', 25],
  [Number.POSITIVE_INFINITY, 25],
])('%j minutes of focus become %i', (given, kept) => {
  expect(clampMinutes('focusMin', given, 25)).toBe(kept);
});
