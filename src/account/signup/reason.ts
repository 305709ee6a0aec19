import type { SignupResult } from '../../backend/session';

/** What is measured of a sign-up that failed: which of its fields was refused, or what else was in the way. */
export function signupReason({ error = '', code, status }: SignupResult): string {
  if (code === 'already_registered') return 'ya_existe';
  if (status === undefined) return 'red';
  if (/contraseña|password/i.test(error)) return 'contrasena';
  return /e?mail/i.test(error) ? 'email' : 'otro';
}
