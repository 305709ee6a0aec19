// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import type { AuthContextValue } from '../../backend/session';
import { AuthContext } from '../../backend/session/AuthContext';
import { fakeBackend, tokenFor } from '../../backend/testing/fakeBackend';
import { storeTokens } from '../../backend/tokens';
import type { Meeting } from '../../records/meeting';
import { render, until } from '../../ui/testing';
import { type OpenRecap, OpenRecapContext } from './context';
import { useStoredText } from './useStoredText';

const RECAP = { id: 1, notes: '<p>Uno</p><p>Dos</p>', notes_hash: '#1' } as Meeting;
const OPEN = { recap: RECAP, isTogether: false, update() {} } as unknown as OpenRecap;

/** What the editor shows. It reports that with every letter, drawn anew or not. */
let shown = RECAP.notes ?? '';
let text!: ReturnType<typeof useStoredText>;
function Summary() {
  text = useStoredText('notes', {
    readTyping() {},
    replace(value) {
      shown = value;
    },
  });
  return null;
}

it("keeps a colleague's words though somebody types on before they are drawn", async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  storeTokens(tokenFor(3600));
  let stored = { notes: '<p>Uno</p><p>Dos de Eva</p>', notes_hash: '#2' };
  fakeBackend({
    'update-meeting': ({ body }) => {
      const { notes, base } = body as { notes: string; base: { notes: string } };
      if (base.notes !== stored.notes_hash) {
        return { status: 409, body: { code: 'text_changed', texts: stored } };
      }
      stored = { notes, notes_hash: `${stored.notes_hash}1` };
      return { body: { data: stored } };
    },
  });
  render(
    <AuthContext value={{ getToken: () => 'token' } as AuthContextValue}>
      <OpenRecapContext value={OPEN}>
        <Summary />
      </OpenRecapContext>
    </AuthContext>,
  );
  await until(() => expect(text.typed).not.toBeNull());
  const { typed } = text;
  const type = (before: string, after: string) => {
    shown = shown.replace(before, after);
    text.write(shown);
  };
  let hasTypedOn = false;
  typed?.subscribe(() => {
    if (hasTypedOn || !typed.value.includes('Eva')) return;
    hasTypedOn = true;
    type('Uno de', 'Uno de Ana');
  });
  act(() => type('Uno', 'Uno de'));
  await act(async () => typed?.flush());
  expect(stored.notes).toContain('Uno de Ana');
  expect(stored.notes).toContain('Dos de Eva');
});
