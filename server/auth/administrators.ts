import type { Services } from '../services';
import type { Person } from './identify';

/** Administrators are named in the settings, by addresses that their accounts have confirmed. */
export function isAdministrator(
  { settings }: Pick<Services, 'settings'>,
  { email }: Pick<Person, 'email'>,
): boolean {
  return settings.adminEmails.includes(email);
}
