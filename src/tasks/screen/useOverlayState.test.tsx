// @vitest-environment jsdom
import { act } from 'react';
import { expect, it } from 'vitest';
import type { ScreenTask } from '../../records/task';
import { edicionNueva } from '../../taskPieces/editor/edition';
import { render } from '../../ui/testing';
import { useOverlayState } from './useOverlayState';

let overlays: ReturnType<typeof useOverlayState>;
function Screen() {
  overlays = useOverlayState();
  return null;
}
const task: ScreenTask = { id: 7, title: 'Regar', status: 'pending' };

it('what could not be saved comes back without taking the place of what is being written by then', () => {
  render(<Screen />);
  act(() => overlays.abrir.nuevaTarea());
  const { id } = overlays;
  act(() => overlays.abrir.devolverEdicion(task, edicionNueva('Regar todo')));
  expect(overlays).toMatchObject({ id, abierto: { que: 'nueva' } });
  act(() => overlays.cerrar());
  expect(overlays.abierto).toMatchObject({ que: 'editor', inicial: { title: 'Regar todo' } });
  act(() => overlays.cerrar());
  expect(overlays.abierto).toBeNull();
});

it('what a menu opens stays when the menu closes', () => {
  render(<Screen />);
  act(() => overlays.abrir.abrirMenu(task, { x: 0, y: 0 }));
  const { cerrar } = overlays;
  act(() => {
    overlays.abrir.abrirEditor(task);
    cerrar();
  });
  expect(overlays.abierto).toMatchObject({ que: 'editor' });
});
