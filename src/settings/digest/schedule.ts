import {
  DEFAULT_DIGEST_SCHEDULE,
  DEFAULT_DIGEST_TIME,
  digestDayShift,
  digestOffset,
  fromStoredDigestTime,
  hasDigestSchedule,
  isDigestMailEnabled,
  shiftDigestSchedule,
  toStoredDigestTime,
} from '../../records/digestSchedule';
import type { DigestPeriod, WorkspaceSettings } from '../../records/workspace';

/** When digests are mailed, in the reader's own time. */
export interface Horario {
  enabled: boolean;
  time: string;
  skipWeekends: boolean;
  period: DigestPeriod;
  /** A period for each weekday takes the place of the one for all. */
  isByDay: boolean;
  plan: Record<string, DigestPeriod>;
  extraEmail: string;
}

export function readHorario(settings: WorkspaceSettings): Horario {
  const isKnown = hasDigestSchedule(settings);
  const toUtc = digestOffset(settings);
  const time = isKnown
    ? fromStoredDigestTime(settings.momentum_email_time ?? DEFAULT_DIGEST_TIME, toUtc)
    : DEFAULT_DIGEST_TIME;
  const plan = isKnown
    ? shiftDigestSchedule(settings.momentum_report_schedule ?? {}, -digestDayShift(time, toUtc))
    : DEFAULT_DIGEST_SCHEDULE;
  return {
    enabled: isDigestMailEnabled(settings),
    time,
    skipWeekends: String(settings.momentum_skip_weekends) === 'true',
    period: settings.momentum_report_type ?? 'daily',
    // Also where the plan names no day: then nothing is mailed.
    isByDay: Object.keys(plan).length > 0 || settings.momentum_report_type === null,
    plan,
    extraEmail: settings.momentum_extra_email ?? '',
  };
}

export function settingsOf(horario: Horario): Partial<WorkspaceSettings> {
  const { enabled, time, skipWeekends, period, isByDay, plan, extraEmail } = horario;
  return {
    momentum_extra_email: extraEmail.trim() || null,
    momentum_email_enabled: enabled,
    momentum_email_time: toStoredDigestTime(time),
    momentum_skip_weekends: !isByDay && skipWeekends,
    momentum_report_type: isByDay ? null : period,
    momentum_report_schedule: isByDay ? shiftDigestSchedule(plan, digestDayShift(time)) : null,
  };
}

/** Somebody who switches the mail on without a plan gets one to begin with. */
export function switched(horario: Horario, enabled: boolean): Horario {
  if (!enabled || Object.keys(horario.plan).length > 0) return { ...horario, enabled };
  const plan: Horario['plan'] = { 1: 'biweekly', 2: 'daily', 3: 'daily', 4: 'daily', 5: 'weekly' };
  return { ...horario, enabled, isByDay: true, plan, time: '08:30' };
}

export function withDay({ plan, ...rest }: Horario, day: string, period: DigestPeriod | null) {
  const { [day]: _, ...others } = plan;
  return { ...rest, plan: period ? { ...others, [day]: period } : others };
}
