/*
 * Checks the wording of history events: the line, the name of who did it and the facts below. The
 * event helper fills in a plain manual creation, so each case states only the fields that matter
 * to it.
 */
import { expect, it } from 'vitest';
import type { AtlasHistoryEvent } from '../../../records/atlas';
import { eventFacts, eventText, originLabel } from './eventText';

const event = (fields: Partial<AtlasHistoryEvent>): AtlasHistoryEvent => ({
  id: 1,
  at: '2027-01-01T00:00:00Z',
  accion: 'creada',
  origen: 'manual',
  ...fields,
});

// The cases include missing details, where a dash stands in for the name, and an action the switch
// doesn't know, which is shown as it came.
it.each<[Partial<AtlasHistoryEvent>, string]>([
  [{ accion: 'renombrada', detalle: { antes: 'A', despues: 'B' } }, 'Renombrada: «A» → «B»'],
  [
    { accion: 'editada', detalle: { antes: { descripcion: 'x' }, despues: { color: 'y' } } },
    'Cambió descripción, color',
  ],
  [{ accion: 'fusionada' }, 'Fusionada en «—»'],
  [{ accion: 'wikis_del_dia', detalle: { cantidad: 3 } }, 'Se reescribieron 3 wikis ese día'],
  [{ accion: 'aporte', detalle: { tipo: 'correccion' } }, 'Aporte al wiki · corrección'],
  [{ accion: 'constructor' }, 'constructor'],
])('tells %j', (fields, line) => expect(eventText(event(fields))).toBe(line));

// The cast lets an origin outside the type through, to pin down that it falls back to
// "Automático".
it.each<[Partial<AtlasHistoryEvent>, string]>([
  [{ origen: 'mcp', cliente: 'claude' }, 'MCP · Claude'],
  [{ origen: 'mcp', cliente: 'desconocido' }, 'MCP'],
  [{ origen: 'manual', propio: true }, 'Vos'],
  [{ origen: 'otro' as 'manual' }, 'Automático'],
])('names who did %j', (fields, who) => expect(originLabel(event(fields))).toBe(who));

// Model and citations alone yield no facts, while an emptied field still shows as a dash.
it('has more to tell only where something was said', () => {
  expect(eventFacts(event({ accion: 'wiki', detalle: { modelo: 'x', citas: 2 } }))).toEqual([]);
  expect(
    eventFacts(
      event({ accion: 'editada', detalle: { antes: { tipo: '' }, despues: { tipo: 'b' } } }),
    ),
  ).toEqual([
    { label: 'tipo · antes', value: '—', isOld: true },
    { label: 'tipo · ahora', value: 'b' },
  ]);
});
