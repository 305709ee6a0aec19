/*
 * Checks who is offered for a typed text when the contacts at hand came for another one, and how a
 * typed address becomes a guest.
 */
import { expect, test } from 'vitest';
import type { ContactSuggestion } from '../../backend/calls/calendar';
import { asGuest, offered } from './guests';

const contact = (name: string): ContactSuggestion => ({
  name,
  email: `${name.toLowerCase()}@example.com`,
  source: 'atlas',
});
/**
 * Only the text "a" takes both as they are; for others they have to match.
 */
const found = { suggestions: [contact('Ana'), contact('Bruno')], askedFor: 'a' };
const names = (typed: string, guests = [] as { email: string; name: string; status: null }[]) =>
  offered(typed, found, guests).map(({ name, source }) => `${name} ${source}`);

test('offers nobody of a former text whom the present one does not mean', () => {
  expect(names('a')).toEqual(['Ana atlas', 'Bruno atlas']);
  expect(names('bru')).toEqual(['Bruno atlas']);
  expect(names('zoe')).toEqual([]);
});

test('a whole address comes first, once, and is kept in lower case', () => {
  // Ana's contact has this same address, so it gives way to the typed entry.
  expect(names('ANA@Example.com')).toEqual(['ANA@Example.com manual']);
  const typed = offered('Eva@Example.com', found, []);
  const guest = typed[0] && asGuest(typed[0]);
  expect(guest).toEqual({ name: 'Eva@Example.com', email: 'eva@example.com', status: null });
  // Now that she is a guest, her address is offered no more.
  expect(names('eva@example.com', guest ? [{ ...guest, status: null }] : [])).toEqual([]);
});
