import { sesionDePresencia } from '../../backend/pageChannel';
import type { AuthUser } from '../../backend/session/types';
import { traducir } from '../../i18n';
import { colorDeNombre } from '../../ui/coloursByText';

/** What a page that shows an item tells the others of whoever looks at it. */
export interface PresenciaDeVisor {
  user_id: string;
  session: string;
  email: string;
  name: string;
  color: string;
  /** When they came, in milliseconds. */
  at: number;
}

export const visorDe = ({ id, email = '', full_name: name }: AuthUser): PresenciaDeVisor => ({
  user_id: id,
  session: sesionDePresencia,
  email,
  name: name || email.split('@')[0] || traducir('Alguien'),
  color: colorDeNombre(id),
  at: Date.now(),
});

/** Everybody but this page. */
export const otrosVisores = (records: readonly object[]): PresenciaDeVisor[] =>
  (records as PresenciaDeVisor[]).filter(({ session }) => session && session !== sesionDePresencia);

export function inicialDeVisor({ name, email }: Pick<PresenciaDeVisor, 'name' | 'email'>): string {
  const [first = '?'] = name || email || '?';
  return first.toUpperCase();
}
