// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { render } from '../../ui/testing';
import type { TipoDeItem } from '../folder/destinations';
import { useQuienesVen } from './useSeen';

vi.mock('../../backend/session', () => ({ useAuth: () => ({ getToken: () => null }) }));

interface SaidProps {
  type: TipoDeItem;
  tree: 'edit' | null;
}

const Said = ({ type, tree }: SaidProps) =>
  useQuienesVen([{ id: 1, workspace_id: 'w', shared: true, tree_permission: tree }], type);

test.each<[TipoDeItem, 'edit' | null, boolean]>([
  ['document', 'edit', true],
  ['document', null, false],
  ['file', null, true],
])(
  'whoever puts a %s into what others share (its tree: %s) hears of them: %s',
  (type, tree, is) => {
    const { container } = render(
      <QueryClientProvider client={new QueryClient()}>
        <Said type={type} tree={tree} />
      </QueryClientProvider>,
    );
    expect(container.textContent !== '').toBe(is);
  },
);
