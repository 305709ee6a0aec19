import type { AuthUser } from '../../../backend/session';

type Persona = Partial<Pick<AuthUser, 'first_name' | 'last_name' | 'full_name' | 'email'>> | null;

const PARTICLES = new Set(['de', 'del', 'la', 'las', 'los', 'van', 'von', 'da', 'di', "d'", 'y']);

/** One or two letters that stand for a person without a picture. */
export function inicialesDeUsuario(user: Persona): string {
  const words = nombresDe(user).map(sinParticulas).filter(Boolean);
  const letters = [words[0], words.length > 1 ? words.at(-1) : ''].map(inicial).join('');
  return letters || inicial(user?.email) || '?';
}

export function nombreDeUsuario(user: Persona): string {
  return user?.first_name || user?.full_name?.trim().split(' ')[0] || user?.email || 'User';
}

/** The name and the surname as the person gave them, or else the words of the whole name. */
function nombresDe(user: Persona): string[] {
  const given = [user?.first_name, user?.last_name].filter((name) => name?.trim());
  return given.length > 0 ? given.map(String) : (user?.full_name?.split(/\s+/) ?? []);
}

/** "de la Paz" counts as "Paz", whether it came as a surname or as three words. */
const sinParticulas = (name: string) =>
  name.split(/\s+/).find((word) => word && !PARTICLES.has(word.toLowerCase())) ?? '';

/** The first character, even one that takes two units of the text. */
const inicial = (text = '') => [...text.trim()][0]?.toUpperCase() ?? '';
