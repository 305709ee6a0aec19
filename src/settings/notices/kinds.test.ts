import { expect, test } from 'vitest';
import type { NotificationPrefs } from '../../records/profile';
import { flipped, isOn, type Kind } from './kinds';

test.each<[Kind, NotificationPrefs, NotificationPrefs]>([
  ['tasks', {}, { tasks: false }],
  ['tasks', { tasks: false, calendar_alerts: [] }, { calendar_alerts: [] }],
  ['tasks', { tasks: true }, { tasks: false }],
  ['informe_vos', { informe_vos_dias: 7 }, { informe_vos_dias: 7, informe_vos: true }],
  ['informe_vos', { informe_vos_dias: 7, informe_vos: true }, { informe_vos_dias: 7 }],
])('%s flips %j into %j', (kind, before, after) => {
  expect(flipped(before, kind)).toEqual(after);
  expect(isOn(after, kind)).toBe(!isOn(before, kind));
});
