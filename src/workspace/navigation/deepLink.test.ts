import { expect, it } from 'vitest';
import { conEnlace, leerEnlaceProfundo } from './deepLink';

const NINE = new Date(2027, 0, 2, 9).getTime();

it.each([
  ['recap=40&ws=B', 'qv:chat-open-recap', { id: 40 }],
  ['digest=d1&recap=40&ws=B', 'qv:open-digest', { id: 'd1', ws: 'B' }],
  ['task=7&ws=B', 'qv:chat-open-task', { id: 7 }],
  ['artifact=7&ws=B', 'qv:open-artifact', { id: '7' }],
  ['clip=x7&ws=B', 'qv:open-clip', { id: 'x7' }],
  ['entidad=Ana&ws=B', 'qv:abrir-en-atlas', { nombre: 'Ana' }],
  ['reconectar=calendario&ws=B', 'qv:open-workspace-settings', { tab: 'calendar-sync' }],
  ['reconectar=jira&ws=B', 'qv:open-workspace-settings', { tab: 'integrations', view: 'jira' }],
  ['ajustes=digest&doc=3&ws=B', 'qv:open-workspace-settings', { tab: 'momentum' }],
  ['ajustes=other&doc=3&ws=B', 'qv:chat-open-document', { id: 3 }],
  ['tab=workstreams&workstream=Norte&ws=B', 'qv:abrir-workstream', { id: 'Norte' }],
  ['tab=calendar&date=2027-01-02&ws=B', 'qv:goto-calendar', { ts: NINE }],
  ['tab=calendar&date=2027-02-30&ws=B', 'qv:ir-a-seccion', { seccion: 'calendar' }],
  ['tab=dailynotes&date=2027-01-02&ws=B', 'qv:open-daily', { date: '2027-01-02' }],
  ['tab=tasks&date=2027-01-02&ws=B', 'qv:ir-a-seccion', { seccion: 'tasks' }],
])('%s', (query, evento, detail) => {
  expect(leerEnlaceProfundo(`?${query}`)).toEqual({ ws: 'B', evento, detail });
});

it.each(['', '?ws=B', '?tab=nowhere', '?recap='])('%j opens nothing', (query) => {
  expect(leerEnlaceProfundo(query)).toBeNull();
});

it.each([
  ['before it was opened', '?task=7&ws=B', '', '?task=7&ws=B'],
  ['once it is there', '?task=7&ws=B', '?tab=tasks', '?tab=tasks&task=7&ws=B'],
  [
    'with its day',
    '?tab=calendar&date=2027-01-02',
    '?tab=calendar',
    '?tab=calendar&date=2027-01-02',
  ],
  ['for who is elsewhere', '?task=7&ws=B', '?tab=calendar', '?tab=calendar'],
  ['for who opened something else', '?artifact=7', '?tab=docs&doc=5', '?tab=docs&doc=5'],
])('a page that loads anew has its link %s', (_case, link, now, expected) => {
  expect(conEnlace(link, now)).toBe(expected);
});
