import type { ContactSuggestion } from '../../backend/calls/calendar';
import { traducir } from '../../i18n';
import type { EventAttendee } from '../../records/calendar/event';
import { claveSinAcentos } from '../../records/names';

export const EMAIL_PATTERN = /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/;

/** What a guest has answered. */
export const RSVP_STATUS = {
  accepted: { key: 'accepted', colour: '#22c55e', label: traducir('Aceptó') },
  declined: { key: 'declined', colour: '#ef4444', label: traducir('Rechazó') },
  tentative: { key: 'tentative', colour: '#f59e0b', label: traducir('Tentativo') },
} as const;

const SIN_RESPONDER = { key: null, colour: 'var(--text-faint)', label: traducir('Sin responder') };

export const respuestaDe = (status: string | null) =>
  Object.values(RSVP_STATUS).find(({ key }) => key === status) ?? SIN_RESPONDER;

export const CONTACT_SOURCE_LABELS: Partial<Record<ContactSuggestion['source'], string>> = {
  google: traducir('Contactos de Google'),
  microsoft: traducir('Contactos de Outlook'),
  historial: traducir('De tus reuniones'),
  atlas: traducir('Del Atlas'),
};

export const isGuest = (guests: readonly EventAttendee[], email: string): boolean =>
  guests.some((guest) => guest.email.toLowerCase() === email.toLowerCase());

/** Null for what is no address. */
export function asGuest({ name, email: given }: ContactSuggestion): EventAttendee | null {
  const email = given.trim().toLowerCase();
  return EMAIL_PATTERN.test(email) ? { name: name || email, email, status: null } : null;
}

interface Found {
  suggestions: readonly ContactSuggestion[];
  /** The text that they were asked for. */
  askedFor: string;
}

/**
 * Who can be added: first a whole address as it was typed, then the contacts. Until those of the present
 * text have come, of the former ones only who matches it: otherwise Enter would invite somebody else.
 */
export function offered(
  typed: string,
  { suggestions, askedFor }: Found,
  guests: readonly EventAttendee[],
): ContactSuggestion[] {
  const text = typed.trim();
  const email = text.toLowerCase();
  const matches = ({ name, email: address }: ContactSuggestion) =>
    claveSinAcentos(`${name} ${address}`).includes(claveSinAcentos(text));
  const known = suggestions.filter(
    (contact) => !isGuest(guests, contact.email) && (askedFor === typed || matches(contact)),
  );
  if (!EMAIL_PATTERN.test(text) || isGuest(guests, email)) return known;
  const own: ContactSuggestion = { name: text, email, source: 'manual' };
  return [own, ...known.filter((contact) => contact.email.toLowerCase() !== email)];
}
