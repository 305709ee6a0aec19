import { expect, test } from 'vitest';
import { plantillasDeDigest } from './structures';

test("a workspace's own structures follow the built-in ones, two at most", () => {
  const own = (id: string, fields = {}) => ({ id, label: id, structure: '', ...fields });
  const stored = [own('a', { label: '' }), own('b'), own('c', { emoji: '🌱' }), own('d')];
  const offered = plantillasDeDigest({ report_templates: stored });
  expect(offered.map(({ id, emoji }) => `${emoji}${id}`)).toEqual([
    '📖narrative',
    '🎯executive',
    '🗂️by_project',
    '✨b',
    '🌱c',
  ]);
  expect(plantillasDeDigest({})).toHaveLength(3);
});
