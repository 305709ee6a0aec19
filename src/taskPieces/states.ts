import {
  Archive,
  Ban,
  Calendar,
  CalendarClock,
  CalendarDays,
  CalendarOff,
  CircleCheck,
  CircleDashed,
  CircleDot,
  Flame,
  type LucideIcon,
  Sunrise,
} from 'lucide-react';
import { traducir } from '../i18n';
import type { EstadoDeTarea, Urgencia } from '../records/task';

/** Of whatever is set aside, wherever it shows. */
export const COLOR_BACKLOG = '#64748b';
/** Of what is still a line of a daily note. */
export const COLOR_PROVISORIA = '#f97316';

interface Columna<Key> {
  key: Key;
  label: string;
  Icono: LucideIcon;
  /** A value for a style sheet, which follows the theme. */
  color: string;
}

export const STATUS_CONFIG: readonly Columna<EstadoDeTarea>[] = [
  { key: 'backlog', label: traducir('Backlog'), Icono: Archive, color: 'var(--text-subtle)' },
  { key: 'pending', label: traducir('Pendiente'), Icono: CircleDashed, color: 'var(--blue)' },
  { key: 'wip', label: traducir('En curso'), Icono: CircleDot, color: 'var(--orange)' },
  { key: 'done', label: traducir('Hecha'), Icono: CircleCheck, color: 'var(--green)' },
  { key: 'cancelled', label: traducir('Cancelada'), Icono: Ban, color: 'var(--red)' },
];

export const URGENCY_CONFIG: readonly Columna<Urgencia>[] = [
  { key: 'vencidas', label: traducir('Vencidas'), Icono: CalendarClock, color: '#b91c1c' },
  { key: 'hoy', label: traducir('Hoy'), Icono: Flame, color: 'var(--red)' },
  { key: 'manana', label: traducir('Mañana'), Icono: Sunrise, color: 'var(--orange)' },
  { key: 'esta_semana', label: traducir('Esta Semana'), Icono: Calendar, color: 'var(--yellow)' },
  {
    key: 'proxima_semana',
    label: traducir('Semana que Viene'),
    Icono: CalendarDays,
    color: 'var(--blue)',
  },
  // Also what is due in more than two weeks.
  {
    key: 'sin_fecha',
    label: traducir('Más adelante o sin fecha'),
    Icono: CalendarOff,
    color: COLOR_BACKLOG,
  },
];
