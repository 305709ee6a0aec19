// @vitest-environment jsdom
import { useLayoutEffect, useState } from 'react';
import { expect, test, vi } from 'vitest';
import type { PlannerPrefs } from '../../../records/profile';
import { click, render } from '../../../ui/testing';
import { ThemeProvider } from '../../../ui/theme';
import { computeDayZones } from '../dayZones';
import { PREFERENCIAS_PLANIFICADOR_DEFECTO } from '../preferences';
import { EditorDeEnergia } from './EditorDeEnergia';
import { filasDeZonas } from './ZonasDelDia';

vi.hoisted(() => localStorage.setItem('quorvanelle_language', 'es'));

function Editor({ result }: { result: { planner: PlannerPrefs } }) {
  const [planner, setPlanner] = useState(result.planner);
  useLayoutEffect(() => {
    result.planner = planner;
  });
  return <EditorDeEnergia planner={planner} setPlanner={setPlanner} sinCurva />;
}

function editor(prefs: PlannerPrefs = {}) {
  const result = { planner: { ...PREFERENCIAS_PLANIFICADOR_DEFECTO, ...prefs } as PlannerPrefs };
  const { container } = render(
    <ThemeProvider>
      <Editor result={result} />
    </ThemeProvider>,
  );
  const button = (name: string) =>
    [...container.querySelectorAll('button')].find(({ textContent }) =>
      textContent?.startsWith(name),
    );
  return { result, button, press: (name: string) => click(button(name) as Element) };
}

test('a peak of one’s own starts from the template, and leads back to it', () => {
  const { result, press } = editor({ peak: 'tarde' });
  press('A mano');
  expect(result.planner).toMatchObject({
    peak: 'custom',
    avanzado: true,
    peakStart: '15:00',
    peakEnd: '18:00',
  });
  press('Volver al template');
  expect(result.planner).toMatchObject({ peak: 'manana', peakStart: null, peakEnd: null });
});

test('one day of work always stays', () => {
  const { result, press, button } = editor({ workDays: [1, 2] });
  expect(button('Sólo días hábiles')).toBeDefined();
  press('Mar');
  press('Mié');
  expect(result.planner.workDays).toEqual([2]);
  press('Lun');
  expect(result.planner.workDays).toEqual([0, 2]);
  press('Sólo días hábiles');
  expect(result.planner.workDays).toEqual([0, 1, 2, 3, 4]);
  expect(button('Sólo días hábiles')).toBeUndefined();
});

test.each<[PlannerPrefs, string]>([
  [{ workStart: '08:00' }, 'Lo difícil, una cosa por vez'],
  [
    { peak: 'mediodia', lunchStart: '12:00', lunchEnd: '13:00' },
    'Agendable 10:00–12:00 — el resto cae fuera de la jornada',
  ],
  [
    { peak: 'custom', peakStart: '06:00', peakEnd: '08:30' },
    'Rendís ahí, pero está fuera de tu jornada: no se puede agendar nada',
  ],
])('%j: %s', (prefs, note) => {
  const rows = filasDeZonas(computeDayZones(prefs));
  expect(rows.find(({ label }) => label === 'Pico')?.note).toBe(note);
});

test('the day is told from morning to evening, without what it lacks', () => {
  const labels = (prefs: PlannerPrefs) =>
    filasDeZonas(computeDayZones(prefs)).map(({ label }) => label);
  expect(labels({})).toEqual([
    'Pico',
    'Liviano',
    'Almuerzo',
    'La caída',
    'Segunda ola',
    'Amortiguación',
  ]);
  expect(labels({ lunchEnd: '13:00' })).toEqual(['Pico', 'Liviano', 'Amortiguación']);
});
