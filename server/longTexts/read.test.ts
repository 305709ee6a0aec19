import { expect, test } from 'vitest';
import type { Database } from '../database/database';
import { readTexts } from './read';

const known = { people: ['Ana'], orgs: [], projects: [] };

test('a long text is read as a short one is, and others go on meanwhile', async () => {
  const text = `${'Se habló de lo mismo.\n'.repeat(20_000)}- Llamar a Ana`;
  let turns = 0;
  const others = setInterval(() => {
    turns += 1;
  }, 10);
  const [read] = await readTexts('findings', [{ text, date: '2027-03-01', known }], {
    db: { maybe: async () => null } as unknown as Database,
    workspaceId: 'a',
    texts: [text],
  });
  clearInterval(others);
  expect(read?.tasks).toMatchObject([{ text: 'Llamar a Ana', relatedPersons: ['Ana'] }]);
  expect(turns).toBeGreaterThan(10);
});
