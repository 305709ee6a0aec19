// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { enter, press, render } from '../ui/testing';
import { type DocsActions, DocsActionsContext } from './contexts';
import { InlineRename } from './InlineRename';

// Both keys must end the editing once, although moving the focus to the tree blurs the field and
// asks it to finish again.
test.each([
  { how: 'Enter', saved: [[{ type: 'document', id: 1 }, 'Otro']] },
  { how: 'Escape', saved: [] },
])('$how leaves the field for the tree and saves $saved.length names', ({ how, saved }) => {
  const rename = vi.fn(async () => true);
  const onEnd = vi.fn();
  const { container } = render(
    <DocsActionsContext value={{ rename } as Partial<DocsActions> as DocsActions}>
      <div role="tree" tabIndex={0}>
        <InlineRename item={{ type: 'document', id: 1 }} name="Plan" onEnd={onEnd} />
      </div>
    </DocsActionsContext>,
  );
  // An element takes the focus only when it is part of the document.
  document.body.append(container);
  const field = container.querySelector('input') as HTMLInputElement;
  field.focus();
  enter(field, 'Otro');
  // What has the focus next would get the key, too.
  expect(press(field, how)).toBe(false);
  // The field looks for the nearest tree around it, which can take the focus thanks to its
  // tabIndex.
  expect(document.activeElement?.getAttribute('role')).toBe('tree');
  expect(rename.mock.calls).toEqual(saved);
  expect(onEnd).toHaveBeenCalledOnce();
});

test('a field that nobody typed in leaves the name that a colleague gave meanwhile', () => {
  const rename = vi.fn(async () => true);
  const field = (name: string) => (
    <DocsActionsContext value={{ rename } as Partial<DocsActions> as DocsActions}>
      <InlineRename item={{ type: 'document', id: 1 }} name={name} onEnd={() => {}} />
    </DocsActionsContext>
  );
  const { container, show } = render(field('Plan'));
  // Draws the same field again under the new name, while it still holds "Plan" from its opening.
  // Compared with the current name instead of the opening one, "Plan" would count as an edit and
  // undo the colleague's change.
  show(field('Plan de Beto'));
  press(container.querySelector('input') as HTMLInputElement, 'Enter');
  expect(rename).not.toHaveBeenCalled();
});
