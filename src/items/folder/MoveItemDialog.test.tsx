// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import type { Document } from '../../records/document';
import { click, enter, render, until } from '../../ui/testing';
import { destinosDe, type ItemEnCarpeta } from './destinations';
import { MoveItemDialog } from './MoveItemDialog';

vi.mock('../seen', () => ({
  useQuienesVen: (path: Document[]) => (path.some(({ id }) => id === 2) ? 'Bruno' : ''),
}));

const doc = (id: number, parent_document_id: number | null, shared = false): Document => ({
  id,
  name: `D${id}`,
  workspace_id: 'w',
  parent_document_id,
  shared,
});
const documents = [doc(1, null), doc(2, 1), doc(3, 2), doc(4, null, true), doc(5, 6), doc(6, 5)];

test.each<[string, Partial<ItemEnCarpeta>, number[], string | null]>([
  ['a document and what is in it', { id: 2, type: 'document' }, [1, 5, 6], '1'],
  ['a document in a ring of old data', { id: 5, type: 'document' }, [1, 2, 3], '6'],
  ['a recap', { id: 2, type: 'recap', parent_document_id: 3 }, [1, 2, 3, 5, 6], '3'],
  ['a loose file', { id: 2, type: 'file' }, [1, 2, 3, 5, 6], null],
])('where %s can go', (_, item, ids, actual) => {
  const found = destinosDe({ name: '', ...item } as ItemEnCarpeta, documents);
  expect([found.carpetas.map(({ id }) => id), found.actual]).toEqual([ids, actual]);
});

test('a recap gets out of its folder, or into one that is searched for', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const onMover = vi.fn(async (_: string | null) => {});
  const item: ItemEnCarpeta = { id: 9, type: 'recap', name: 'Semanal', parent_document_id: 3 };
  render(<MoveItemDialog item={item} documents={documents} onMover={onMover} onClose={() => {}} />);
  const dialog = document.querySelector('[role=dialog]') as HTMLElement;
  const button = (text: string) =>
    [...dialog.querySelectorAll('button')].find(
      ({ textContent }) => textContent === text,
    ) as HTMLButtonElement;

  expect(button('Move here').disabled).toBe(true);
  click(button('Memory'));
  onMover.mockRejectedValueOnce(new Error('500'));
  click(button('Move here'));
  await until(() => expect(button('Move here').getAttribute('aria-busy')).toBeNull());

  enter(dialog.querySelector('input') as HTMLInputElement, 'd2');
  expect(button('Move here').disabled).toBe(true);
  click(button('D2D1'));
  expect(dialog.querySelector('[role=status]')?.textContent).toContain('Bruno');
  click(button('Move here'));
  await until(() => expect(onMover.mock.calls).toEqual([[null], ['2']]));
});
