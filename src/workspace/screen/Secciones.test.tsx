// @vitest-environment jsdom
import { act, lazy, useEffect } from 'react';
import { expect, it, vi } from 'vitest';
import { render } from '../../ui/testing';
import { crearEntregas } from '../navigation/entregas';
import type { Seccion } from '../types';
import { Secciones, vistaDeStatus } from './Secciones';
import type { Pantalla } from './usePantalla';

const life: string[] = [];

function Part({ name }: { name: string }) {
  useEffect(() => {
    life.push(`+${name}`);
    return () => void life.push(`-${name}`);
  }, [name]);
  return name;
}

const loading = vi.hoisted(() => ({ tasks: () => {} }));

vi.mock('../sections', () => {
  const Tasks = lazy(
    () =>
      new Promise<{ default: () => React.ReactNode }>((resolve) => {
        loading.tasks = () => resolve({ default: () => <Part name="tasks" /> });
      }),
  );
  const fila = (id: string, dibujar: () => React.ReactNode, conservada?: true) => ({
    id,
    conservada,
    rotulo: () => id,
    dibujar,
  });
  const broken = () => {
    throw new Error('no files');
  };
  const Broken = () => broken();
  return {
    SECCIONES_DE_PANTALLA: [
      fila('docs', () => <Part name="docs" />, true),
      fila('files', () => <Broken />, true),
      fila('tasks', () => <Tasks />),
      fila('calendar', () => <Part name="calendar" />),
    ],
  };
});

const entregas = crearEntregas();
const at = (seccion: Seccion) => (
  <Secciones
    pantalla={
      {
        lugar: { seccion, pulseSubtab: 'atlas' },
        flags: {},
        llega: entregas.llega,
      } as unknown as Pantalla
    }
  />
);

it('keeps what is to be kept, starts the others afresh, and lets one fail alone', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { container, show } = render(at('calendar'));
  const shown = () =>
    [...container.children]
      .filter((part) => !part.hasAttribute('hidden'))
      .map((p) => p.textContent);
  expect(shown()).toEqual(['calendar']);
  show(at('docs'));
  expect(shown()).toEqual(['docs']);
  show(at('calendar'));
  expect(life).toEqual(['+calendar', '-calendar', '+docs', '+calendar']);
  show(at('files'));
  expect(shown()[0]).toContain('no files');
});

it('an event for a section waits until the section is loaded', async () => {
  const send = vi.fn();
  render(at('tasks'));
  entregas.entregar('tasks', send);
  expect(send).not.toHaveBeenCalled();
  await act(async () => loading.tasks());
  expect(send).toHaveBeenCalledOnce();
});

it.each([
  ['momentum', true, true, 'momentum'],
  ['momentum', true, false, 'atlas'],
  ['atlas', false, true, 'momentum'],
  ['atlas', false, false, null],
] as const)('wanted: %s, atlas %s, digests %s', (wanted, atlas, momentum, expected) => {
  const flags = { showPulseAtlas: atlas, showPulseMomentum: momentum };
  expect(vistaDeStatus(wanted, flags)).toBe(expected);
});
