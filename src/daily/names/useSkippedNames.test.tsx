// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { forgetCachedKeys } from '../../backend/session/signOut';
import { click, render, until } from '../../ui/testing';
import { useSkippedNames } from './useSkippedNames';

const kept: Record<string, Record<string, unknown>> = {};
let person = 'ana';
const session = { getToken: () => person };
vi.mock('../../backend/session', () => ({ useAuth: () => session }));
vi.mock('../../backend/calls/workspaces', () => ({
  getWorkspacePrefs: async (_workspace: string, token: string) => kept[token] ?? {},
  setWorkspacePrefs: async (_workspace: string, prefs: object, token: string) => {
    kept[token] = { ...kept[token], ...prefs };
  },
}));

function Names() {
  const [skipped, skip] = useSkippedNames('w1');
  return (
    <button type="button" onClick={() => skip('person:tomas')}>
      {[...skipped].join()}
    </button>
  );
}

test('whom somebody skipped leaves the browser with them, and comes back with them', async () => {
  const first = render(<Names />);
  click(first.container.firstElementChild as Element);
  expect(first.container.textContent).toBe('person:tomas');
  first.unmount();
  await until(() => expect(kept.ana).toEqual({ nombresSalteados: ['person:tomas'] }));

  forgetCachedKeys();
  expect(JSON.stringify(localStorage)).not.toContain('tomas');
  for (const [next, shown] of [
    ['bruno', ''],
    ['ana', 'person:tomas'],
  ] as const) {
    person = next;
    const page = render(<Names />);
    await until(() => expect(page.container.textContent).toBe(shown));
    page.unmount();
  }
});
