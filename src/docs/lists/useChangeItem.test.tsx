// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { expect, it } from 'vitest';
import { render } from '../../ui/testing';
import { patchItem, removeItem } from './changes';
import { useChangeItem } from './useChangeItem';

let docs: ReturnType<typeof useChangeItem>;
function Section() {
  docs = useChangeItem('a');
  return null;
}

it('saves a name that is still being typed before its document goes', async () => {
  render(
    <QueryClientProvider client={new QueryClient()}>
      <Section />
    </QueryClientProvider>,
  );
  const saved: string[] = [];
  const item = { type: 'document', id: 7 } as const;
  const name = (typed: string) => async () =>
    docs.changeItem(item, patchItem(item, { name: typed }), async () => saved.push(typed));
  const first = name('Pl')();
  await docs.changeItem(
    item,
    removeItem(7, new Set(['7'])),
    async () => saved.push('gone'),
    name('Plan'),
  );
  await first;
  expect(saved).toEqual(['Pl', 'Plan', 'gone']);
});
