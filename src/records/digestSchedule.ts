import type { DigestPeriod, WorkspaceSettings } from './workspace';

/**
 * When digests are mailed. People choose a time and weekdays of their own; stored are those of UTC on the day of
 * the choice. The server sends by them, and minds the clocks that have changed since.
 */

export const DEFAULT_DIGEST_TIME = '08:00';
export const DEFAULT_DIGEST_SCHEDULE: Record<string, DigestPeriod> = {};

type Settings = WorkspaceSettings | null | undefined;

export const isDigestMailEnabled = (settings: Settings): boolean =>
  settings?.momentum_email_enabled === true;

/** Whether anybody ever saved one. */
export const hasDigestSchedule = (settings: Settings): boolean =>
  settings?.momentum_email_time !== undefined;

const DAY = 24 * 60;

/** Minutes from the local time to that of UTC. */
const toUtc = () => new Date().getTimezoneOffset();

/** The same on the day when the time was chosen, which may have been in winter. */
export const digestOffset = (settings: Settings): number =>
  settings?.momentum_chosen_at
    ? new Date(settings.momentum_chosen_at).getTimezoneOffset()
    : toUtc();

const minutesOf = (time: string): number => {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return hours * 60 + minutes;
};

function timeOf(minutes: number): string {
  const inDay = (minutes + DAY) % DAY;
  const two = (value: number) => String(value).padStart(2, '0');
  return `${two(Math.floor(inDay / 60))}:${two(inDay % 60)}`;
}

export const toStoredDigestTime = (local: string, offset = toUtc()): string =>
  timeOf(minutesOf(local) + offset);

export const fromStoredDigestTime = (stored: string, offset = toUtc()): string =>
  timeOf(minutesOf(stored) - offset);

/** By how many days the weekday changes on the way to the stored form. */
export const digestDayShift = (local: string, offset = toUtc()): number =>
  Math.floor((minutesOf(local) + offset) / DAY);

export function shiftDigestSchedule(
  plan: Readonly<Record<string, DigestPeriod>>,
  days: number,
): Record<string, DigestPeriod> {
  const moved = Object.entries(plan).map(([day, period]): [string, DigestPeriod] => [
    String((Number(day) + days + 7) % 7),
    period,
  ]);
  return Object.fromEntries(moved);
}

/**
 * The digest that is due in the half hour that begins at a moment, if any. `weekday` is the one where the reader
 * is, for those who want none at weekends.
 */
export function digestDueAt(
  settings: WorkspaceSettings,
  moment: Date,
  weekday: number,
): DigestPeriod | null {
  if (!isDigestMailEnabled(settings)) return null;
  const now = moment.getUTCHours() * 60 + moment.getUTCMinutes();
  const wanted = minutesOf(settings.momentum_email_time ?? DEFAULT_DIGEST_TIME);
  if (wanted < now || wanted >= now + 30) return null;
  const { momentum_report_schedule: plan, momentum_report_type: everyDay } = settings;
  // A plan may name no day at all; then there is no period for all of them either.
  if (plan && (everyDay === null || Object.keys(plan).length > 0)) {
    return plan[String(moment.getUTCDay())] ?? null;
  }
  const skips = String(settings.momentum_skip_weekends) === 'true';
  if (skips && (weekday === 0 || weekday === 6)) return null;
  return everyDay ?? 'daily';
}
