// @vitest-environment jsdom
import { act } from 'react';
import { expect, it } from 'vitest';
import { normalizarTablero } from '../../records/board';
import { render } from '../../ui/testing';
import { type TaskView, useTaskView } from './useTaskView';

let view: TaskView;
function Screen() {
  view = useTaskView({ workspaceId: 'w', sincronia: null });
  return null;
}

it('what a board opened with goes with it when another view is chosen', () => {
  render(<Screen />);
  act(() => view.filtrar({ backlog: true }));
  const board = normalizarTablero({ id: 'a', vista: 'grid', estados: { wip: true } });
  act(() => view.aplicarTablero(board));
  expect(view.filtros).toMatchObject({ wip: true, backlog: false });
  expect(view.columnasDeEstado.hechas).toBe(false);
  act(() => view.elegirVista('status'));
  expect(view.tableroId).toBeNull();
  expect(view.filtros).toMatchObject({ wip: false, backlog: true });
  expect(view.columnasDeEstado).toEqual({ backlog: true, hechas: true, canceladas: true });
});
