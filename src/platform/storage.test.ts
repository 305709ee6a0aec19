// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { readText, writeText } from './storage';

it('copies of what the server has make room for what only this device has', () => {
  const most = 'x'.repeat(4_900_000);
  expect(writeText('tasks_cache_1', most)).toBe(true);
  expect(writeText('tasks_cache_2', most)).toBe(false);
  expect(readText('tasks_cache_1')).toBe(most);

  const typed = 'y'.repeat(200_000);
  expect(writeText('typed', typed)).toBe(true);
  expect(readText('typed')).toBe(typed);
  expect(writeText('too much', most + typed)).toBe(false);
  expect(readText('typed')).toBe(typed);
});
