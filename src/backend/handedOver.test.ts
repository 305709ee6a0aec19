import { expect, it } from 'vitest';
import { HandedOver } from './handedOver';

it('tells the call with which a change begins, and refuses one that comes later', async () => {
  const turn = new HandedOver<string>();
  expect(turn.during('one', () => turn.take())).toBe('one');
  expect(turn.take()).toBeUndefined();

  const late = async () => {
    await null;
    return turn.take();
  };
  expect(() => turn.during('two', late)).toThrow('begin');
  expect(await turn.during('three', async () => [turn.take(), await late()])).toEqual([
    'three',
    undefined,
  ]);
});
