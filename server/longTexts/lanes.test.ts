import { setTimeout as wait } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { askedBy } from '../asking';
import type { Database } from '../database/database';
import { readTexts } from './read';

const underWay: string[] = [];
const together: string[][] = [];
vi.mock('../ownProcess', () => ({
  ProcessEnded: class extends Error {},
  startProcess: () => {
    let reads = '';
    return {
      send({ given }: { given: string }) {
        reads = given;
        underWay.push(reads);
        together.push([...underWay]);
      },
      kill: () => underWay.splice(underWay.indexOf(reads), 1),
    };
  },
  answerOf: () => wait(10),
}));

test('however many workspaces somebody has, their texts are read one after the other', async () => {
  const db = { maybe: async () => ({ user_id: 'ana' }) } as unknown as Database;
  const read = (who: string, workspaceId: string) =>
    readTexts('order', who as never, { db, workspaceId, texts: ['.'.repeat(500_000)] });
  await Promise.all([
    askedBy('ana', () => read('ana', 'a')),
    askedBy('ana', () => read('ana', 'b')),
    // A job, which nobody asked for.
    read('ana', 'c'),
    askedBy('beto', () => read('beto', 'a')),
  ]);
  expect(together.filter((names) => names.filter((name) => name === 'ana').length > 1)).toEqual([]);
  expect(together).toContainEqual(expect.arrayContaining(['ana', 'beto']));
});
