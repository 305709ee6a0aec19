import { expect, it } from 'vitest';
import type { Flags } from '../../../backend/flags';
import { hijoActual, hijosVisibles, tieneMenu } from './entradas';
import { seccionesDeNavegacion } from './secciones';

const ALL: Partial<Flags> = { showMemory: true, showTasks: true, showPulse: true };

/** The groups as a person reads them, in Spanish and with a bar between them. */
const bar = (flags: Partial<Flags>, veWorkstreams = false) =>
  seccionesDeNavegacion(flags, veWorkstreams)
    .map((group) => group.map(({ label }) => label).join(', '))
    .join(' | ');

it.each([
  ['nothing', {}, 'Daily'],
  ['all', ALL, 'Daily, Recaps | Tasks, Calendar | Memoria, Mente'],
  ['no memory', { ...ALL, showMemory: false }, 'Daily | Tasks, Calendar | Mente'],
  ['no recaps', { ...ALL, showMemoryRecaps: false }, 'Daily | Tasks, Calendar | Memoria, Mente'],
  ['no tasks', { ...ALL, showTasks: false }, 'Daily, Recaps | Memoria, Mente'],
  ['no pulse', { ...ALL, showPulse: false }, 'Daily, Recaps | Tasks, Calendar | Memoria'],
  ['only digests', { showPulse: true, showPulseAtlas: false }, 'Daily | Digest'],
  ['only the atlas', { showPulse: true, showPulseMomentum: false }, 'Daily | Atlas'],
  ['neither view', { showPulse: true, showPulseAtlas: false, showPulseMomentum: false }, 'Daily'],
])('with %s switched on shows its entries', (_, flags, entries) => {
  expect(bar(flags)).toBe(entries);
});

it('begins with the workstreams for early users', () => {
  expect(bar(ALL, true)).toMatch(/^Inicio \| Daily/);
});

it('leads straight to the only view of the sixth entry', () => {
  const [digest] = seccionesDeNavegacion({ showPulse: true, showPulseAtlas: false })[1] ?? [];
  expect(digest).toMatchObject({ id: 'pulse', ir: { tab: 'status', pulseSubtab: 'momentum' } });
  expect(digest && tieneMenu(digest)).toBe(false);
});

it('tells which child is shown, also one that no menu lists', () => {
  const entries = seccionesDeNavegacion(ALL).flat();
  const shown = (id: string, place: Parameters<typeof hijoActual>[1]) => {
    const entry = entries.find((one) => one.id === id);
    return entry && hijoActual(entry, place)?.label;
  };
  const place = { activeTab: 'status', pulseSubtab: 'atlas', atlasVista: 'atlas' } as const;
  expect(shown('pulse', place)).toBe('Atlas');
  expect(shown('pulse', { ...place, atlasVista: 'grafo' })).toBe('Graph');
  expect(shown('pulse', { ...place, atlasVista: 'yo', pulseSubtab: 'momentum' })).toBe('Digest');
  expect(shown('memoria', place)).toBeUndefined();
  expect(shown('memoria', { ...place, activeTab: 'files' })).toBe('Files');
  expect(entries.flatMap(hijosVisibles).map(({ label }) => label)).not.toContain('Graph');
});
