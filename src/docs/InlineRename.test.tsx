// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { enter, press, render } from '../ui/testing';
import { type DocsActions, DocsActionsContext } from './contexts';
import { InlineRename } from './InlineRename';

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
  document.body.append(container);
  const field = container.querySelector('input') as HTMLInputElement;
  field.focus();
  enter(field, 'Otro');
  press(field, how);
  expect(document.activeElement?.getAttribute('role')).toBe('tree');
  expect(rename.mock.calls).toEqual(saved);
  expect(onEnd).toHaveBeenCalledOnce();
});
