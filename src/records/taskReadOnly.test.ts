import { expect, test } from 'vitest';
import { motivoSoloLectura, partesDelMotivo } from './taskReadOnly';

const readOnly = { read_only: true } as const;
const onBoard = (edicion: string) => ({
  ...readOnly,
  externa: { herramienta: 'jira', edicion } as const,
});

test.each<[Parameters<typeof motivoSoloLectura>[0], string | null]>([
  [{ sharedViaPerson: true, status: 'completed' }, null],
  [{ ...readOnly, sharedViaPerson: true, hecha: true }, 'compartida'],
  [{ hecha: true, source: 'jira' }, 'cerrada'],
  [{ ...readOnly, conexionCaida: 'clickup' }, 'caida_clickup'],
  [onBoard('caida'), 'caida_ajena_jira'],
  [onBoard('sin_permiso'), 'sin_permiso_jira'],
  [{ ...onBoard('propia'), source: 'clickup' }, 'clickup'],
  [{ ...readOnly, status: 'cancelled' }, 'cerrada'],
  [readOnly, 'otro'],
])('%j is read-only because of "%s"', (task, reason) => {
  expect(motivoSoloLectura(task)).toBe(reason);
});

test('only the whole key of a reason has parts', () => {
  expect(partesDelMotivo('caida_ajena_jira')).toEqual({ tipo: 'caida_ajena', herramienta: 'jira' });
  for (const key of ['caida', 'clickup', 'caida_jira_2', null]) {
    expect(partesDelMotivo(key)).toBeNull();
  }
});
