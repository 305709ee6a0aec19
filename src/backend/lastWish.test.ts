import { expect, test } from 'vitest';
import { lastWishes } from './lastWish';

test('quick changes are saved one after the other, and only the last counts', async () => {
  const settle = lastWishes<string>();
  const sent: string[] = [];
  let release = () => {};
  const save = (value: string) => {
    sent.push(value);
    return new Promise<void>((resolve) => {
      release = resolve;
    });
  };
  const first = settle('zoe', { from: 'view', to: 'edit', save });
  expect(await settle('zoe', { from: 'edit', to: 'view', save })).toBeNull();
  expect(await settle('zoe', { from: 'view', to: 'none', save })).toBeNull();
  expect(sent).toEqual(['edit']);
  release();
  await Promise.resolve();
  await Promise.resolve();
  expect(sent).toEqual(['edit', 'none']);
  release();
  expect(await first).toEqual({ saved: 'none' });
});

test('a refusal tells what the server has', async () => {
  const settle = lastWishes<string>();
  const error = new Error('No');
  const save = (value: string) => (value === 'edit' ? Promise.reject(error) : Promise.resolve());
  const refused = await settle('zoe', { from: 'view', to: 'edit', save });
  expect(refused).toEqual({ saved: 'view', error });
  expect(await settle('zoe', { from: 'view', to: 'none', save })).toEqual({ saved: 'none' });
});
