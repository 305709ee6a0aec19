// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { tomarVinculoPendiente } from '../../backend/messagingLink';
import { abrirUrlDeLaApp, abrirUrlDeWidget } from './appLinks';
import {
  ejecutarAccionRapida,
  type IntencionDeNavegacion,
  publicarIntencion,
  suscribirIntenciones,
  tomarIntencionPendiente,
} from './intents';

beforeEach(() => void tomarIntencionPendiente());

test.each<[string, IntencionDeNavegacion | null]>([
  ['', { tab: 'daily' }],
  ['?tab=transcriber&ws=w', { tab: 'docs', filtro: 'recap', ws: 'w' }],
  ['?tab=dailynotes&date=2026-03-11', { tab: 'daily', date: '2026-03-11', ws: null }],
  ['?tab=dailynotes&date=11/3/2026', { tab: 'daily', ws: null }],
  ['?tab=tasks&date=2026-03-11', { tab: 'tasks', ws: null }],
  ['?doc=4&task=5', { tab: 'docs', open: { kind: 'doc', id: '4' }, ws: null }],
  ['?digest=7&ws=w', { digest: { id: '7', ws: 'w' } }],
  ['?entidad=%20Ana%20', { entidad: 'Ana', ws: null }],
  ['?action=RECAP&doc=4', { action: 'recap', desdeEnlace: true }],
  ['?utm_source=mail', null],
])('a link to the workspace with %j', (query, intent) => {
  expect(abrirUrlDeLaApp(`quorvanelle://workspace${query}`)).toBe(true);
  expect(tomarIntencionPendiente()).toEqual(intent);
});

test('a link of a chat asks for its code, and opens nothing', () => {
  abrirUrlDeLaApp('quorvanelle://workspace?vincular=WhatsApp&codigo=ab-1%202cd');
  expect(tomarVinculoPendiente()).toEqual({ canal: 'whatsapp', codigo: 'AB12CD' });
  expect(tomarIntencionPendiente()).toBeNull();
});

test.each([
  '/workspace?tab=tasks',
  'other://workspace?tab=tasks',
  'https://elsewhere.example/workspace?tab=tasks',
  'quorvanelle://auth/callback',
])('is not taken for a link of the app: %s', (url) => {
  expect(abrirUrlDeLaApp(url)).toBe(false);
  expect(tomarIntencionPendiente()).toBeNull();
});

test.each<[string, IntencionDeNavegacion]>([
  ['action=RECAP', { action: 'recap' }],
  ['posponer=9', { snooze: '9' }],
  ['tab=docs', { tab: 'docs' }],
  ['tab=calendar', { tab: 'daily' }],
])('a widget with %s', (query, intent) => {
  expect(abrirUrlDeWidget(`quorvanelle://widget?${query}`)).toBe(true);
  expect(tomarIntencionPendiente()).toEqual(intent);
});

test('quick actions are known by their text, or by what they postpone', () => {
  expect(['posponer:', 'x', undefined].map(ejecutarAccionRapida)).toEqual([false, false, false]);
  expect(tomarIntencionPendiente()).toBeNull();
  expect(ejecutarAccionRapida('posponer:12')).toBe(true);
  expect(tomarIntencionPendiente()).toEqual({ snooze: '12' });
});

test('a hearer that fails keeps no other from hearing, and only the last intent waits', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const heard: unknown[] = [];
  const stops = [
    suscribirIntenciones(() => {
      throw new Error('no');
    }),
    suscribirIntenciones((intent) => heard.push(intent)),
  ];
  publicarIntencion({ tab: 'tasks' });
  for (const stop of stops) stop();
  publicarIntencion({ tab: 'docs' });
  expect(heard).toEqual([{ tab: 'tasks' }]);
  expect([tomarIntencionPendiente(), tomarIntencionPendiente()]).toEqual([{ tab: 'docs' }, null]);
});
