// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import type { Document } from '../../records/document';
import { click, render, until } from '../../ui/testing';
import { DocsActionsContext, DocsListsContext } from '../contexts';
import { WhereToCreateDialog } from './WhereToCreateDialog';

vi.mock('../../items/seen', () => ({ useQuienesVen: () => '' }));

test.each([
  ['a document of their own', {}, 7],
  ['one that others share', { shared: true, tree_permission: 'edit' }, null],
])('where something new goes that is made over %s', async (_case, fields, place) => {
  const inside = { id: 7, name: 'Obra', ...fields } as Document;
  const create = vi.fn();
  render(
    <DocsActionsContext value={{ create } as never}>
      <DocsListsContext value={{ documents: [inside] } as never}>
        <WhereToCreateDialog type="document" inside={inside} onClose={() => {}} />
      </DocsListsContext>
    </DocsActionsContext>,
  );
  click([...document.querySelectorAll('button')].at(-1) as HTMLButtonElement);
  await until(() => expect(create).toHaveBeenCalledWith('document', place, { isTold: true }));
});
