// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { type KnowledgeEntity, toldOfMerge } from '../../records/entity';
import { render } from '../../ui/testing';
import { AccountsOfBoth } from './AccountsOfBoth';

const entity = (fields: Partial<KnowledgeEntity>): KnowledgeEntity => ({
  id: 1,
  canonical_name: 'Sitio web',
  type: 'project',
  ...fields,
});

test('whoever makes one of two hears who sees more, and the server that they did', () => {
  const [web, stock] = [
    entity({ invitados: ['vega@example.com'] }),
    entity({ id: 2, invitados: ['Molinos', 'vega@example.com'] }),
  ];
  const { container, show } = render(<AccountsOfBoth entity={web} other={stock} />);
  expect(container.textContent).toContain('vega@example.com, Molinos');
  expect(toldOfMerge(web, stock)).toEqual({
    account: null,
    guests: ['vega@example.com', 'Molinos'],
  });
  show(<AccountsOfBoth entity={entity({})} other={entity({ id: 2 })} />);
  expect(container.textContent).toBe('');
});
