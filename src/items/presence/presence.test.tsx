// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { type ChannelMember, sesionDePresencia } from '../../backend/pageChannel';
import { AuthContext } from '../../backend/session/AuthContext';
import type { AuthContextValue } from '../../backend/session/types';
import { render } from '../../ui/testing';
import { PresenciaAvatares } from '.';

const page = vi.hoisted(() => ({
  members: new Map<string, ChannelMember>(),
  shown: [] as object[],
}));
vi.mock('../../backend/pageChannel', async (original) => ({
  ...(await original<typeof import('../../backend/pageChannel')>()),
  enterChannel(name: string, member: ChannelMember) {
    page.members.set(name, member);
    return {
      show: (record: object) => page.shown.push(record),
      leave: () => page.members.delete(name),
    };
  },
}));
beforeEach(() => {
  page.members.clear();
  page.shown = [];
});

const ana = { id: 'abc', email: 'ana@example.com' };
const as = (user: { id: string; email?: string } | null, documentId: number) => (
  // The function that tells the token is a new one each time.
  <AuthContext value={{ user, getToken: () => 't' } as unknown as AuthContextValue}>
    <PresenciaAvatares documentId={documentId} />
  </AuthContext>
);

test('whoever looks at an item shows it, and sees the others until they look elsewhere', () => {
  const { container, show } = render(as(ana, 7));
  const member = page.members.get('presence-doc-7');
  member?.onJoined?.(false);
  expect(page.shown).toMatchObject([
    { user_id: 'abc', session: sesionDePresencia, name: 'ana', color: 'hsl(234, 65%, 55%)' },
  ]);

  const others = ['Zoe', 'bruno', '', 'Eva', 'Iván', 'Olga'].map((name, index) => ({
    session: `${index}`,
    user_id: `${index}`,
    name,
    email: 'x@example.com',
  }));
  act(() =>
    member?.onPresence?.([{ session: sesionDePresencia, name: 'Ana' }, { name: 'x' }, ...others]),
  );
  const viewers = container.querySelector('[role=img]') as HTMLElement;
  expect(viewers.textContent).toBe('ZBXE+2');
  expect(viewers.title).toMatch(/^Zoe, bruno, x@example.com, Eva, Iván, Olga /);

  show(as(ana, 8));
  expect([...page.members.keys()]).toEqual(['presence-doc-8']);
  expect(container.textContent).toBe('');
  show(as(null, 8));
  expect(page.members.size).toBe(0);
});
