import type { AuthUser } from '../../../backend/session';

const PARTICLES = new Set(['de', 'del', 'la', 'las', 'los', 'van', 'von', 'da', 'di', "d'", 'y']);

type Persona = Partial<Pick<AuthUser, 'first_name' | 'last_name' | 'full_name' | 'email'>>;

/** One or two letters that stand for a person without a picture. */
export function inicialesDeUsuario(user: Persona | null): string {
  const words = namesOf(user).filter((word) => !PARTICLES.has(word.toLowerCase()));
  const letters = [words[0], words.length > 1 ? words.at(-1) : undefined].map(firstLetter).join('');
  return letters || firstLetter(user?.email) || '?';
}

export function nombreDeUsuario(user: Persona | null): string {
  return user?.first_name || user?.full_name?.split(' ')[0] || user?.email || 'User';
}

function namesOf(user: Persona | null): string[] {
  const given = [user?.first_name, user?.last_name].filter((name) => name?.trim());
  const names = given.length > 0 ? given : (user?.full_name?.split(/\s+/) ?? []);
  return names.filter((name): name is string => Boolean(name)).map((name) => name.trim());
}

/** By code point, so that a letter outside the basic plane isn't cut in half. */
const firstLetter = (text: string | undefined) => [...(text?.trim() ?? '')][0]?.toUpperCase() ?? '';
