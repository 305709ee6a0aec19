import { escribirFecha, traducir } from '../i18n';
import { addDays, isoDay } from '../records/days';
import { esBacklog, type ScreenTask } from '../records/task';

type Planned = Partial<Pick<ScreenTask, 'backlog' | 'plan_snooze_until'>>;

/** The week planner leaves it out for now, or still on a later day. */
export const planPospuesta = ({ plan_snooze_until: until }: Planned, day = isoDay()): boolean =>
  Boolean(until && until.slice(0, 10) > day);

export const estaApartada = (task: Planned, day: string): boolean =>
  esBacklog(task) || planPospuesta(task, day);

export function motivoDePostergacion({ plan_snooze_until: until }: Planned): string {
  const fecha =
    until &&
    escribirFecha(until.slice(0, 10), { weekday: 'short', day: 'numeric', month: 'short' });
  return fecha ? traducir('Postergada para planificar · vuelve el {{fecha}}', { fecha }) : '';
}

/** The Monday after today. */
export function proximoLunes(today = new Date()): string {
  const weekday = (today.getDay() + 6) % 7;
  return addDays(isoDay(today), 7 - weekday);
}
