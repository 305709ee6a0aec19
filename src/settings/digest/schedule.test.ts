import { expect, it } from 'vitest';
import { readHorario, settingsOf, switched, withDay } from './schedule';

it('shows what was saved, and begins with a plan for who has none', () => {
  const nothing = readHorario({});
  expect(nothing).toMatchObject({ enabled: false, time: '08:00', isByDay: false, plan: {} });

  const planned = withDay(switched(nothing, true), '5', null);
  expect(planned).toMatchObject({ time: '08:30', plan: { 1: 'biweekly', 4: 'daily' } });
  expect(readHorario(settingsOf(planned))).toEqual(planned);

  const late = { ...planned, time: '23:30' };
  expect(readHorario(settingsOf(late))).toEqual(late);
  const never = { ...planned, plan: {} };
  expect(readHorario(settingsOf(never))).toEqual(never);
  const simple = { ...nothing, enabled: true, skipWeekends: true, period: 'weekly' as const };
  expect(readHorario(settingsOf({ ...simple, extraEmail: ' ' }))).toEqual(simple);
});
