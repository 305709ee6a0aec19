import { expect, test } from 'vitest';
import type { WorkspaceSettings } from '../records/workspace';
import { plantillasDeDigest } from './digestStyles';

test("a workspace's own styles follow the built-in ones, two at most", () => {
  const own = (id: string, fields = {}) => ({ id, label: id, structure: '', ...fields });
  const settings: WorkspaceSettings = {
    report_templates: [own('a', { label: '' }), own('b'), own('c', { emoji: '🌱' }), own('d')],
  };
  expect(plantillasDeDigest({ settings }).map(({ id, emoji }) => `${emoji}${id}`)).toEqual([
    '📖narrative',
    '🎯executive',
    '🗂️by_project',
    '✨b',
    '🌱c',
  ]);
  expect(plantillasDeDigest(null)).toHaveLength(3);
});
