import { expect, test } from 'vitest';
import { lookUpReference, setRefRegistry } from './refRegistry';

test('what isn’t in this workspace is gone only for its own texts', () => {
  const recapNames = new Map([['1', 'Cierre']]);
  setRefRegistry({ workspaceId: 'own', recapIds: new Set(['1']), recapNames });
  expect(lookUpReference('recap', '1', 'own')).toEqual({ name: 'Cierre', isDeleted: false });
  expect(lookUpReference('recap', '2', 'own')).toEqual({ name: null, isDeleted: true });
  expect(lookUpReference('recap', '2', 'shared')).toEqual({ name: null, isDeleted: false });
});
