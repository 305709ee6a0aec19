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

it('a search of all tasks shows closed ones, until something else is searched for or chosen', () => {
  render(<Screen />);
  const shown = { wip: false, hechas: true, canceladas: true, backlog: true };
  const usual = { hechas: false, canceladas: false, backlog: false };
  act(() => view.filtrar(usual));
  act(() => view.aplicarTablero(normalizarTablero({ id: 'a', estados: { wip: true } })));
  act(() => view.buscarEnTodas('peña'));
  expect(view.tableroId).toBeNull();
  expect(view.filtros).toMatchObject({ ...shown, texto: 'peña' });
  act(() => view.filtrar({ texto: 'peñas' }));
  expect(view.filtros).toMatchObject(usual);
  act(() => view.buscarEnTodas('peña'));
  act(() => view.alternarExtra('backlog'));
  expect(view.filtros).toMatchObject(usual);
});

it('a board that was left for another layout can be found again, until something else is chosen', () => {
  render(<Screen />);
  const board = normalizarTablero({ id: 'a', vista: 'status' });
  act(() => view.aplicarTablero(board));
  act(() => view.elegirLayout('trello'));
  act(() => view.elegirLayout('list'));
  expect([view.tableroId, view.tableroDejado]).toEqual([null, 'a']);
  act(() => view.elegirVista('grid'));
  expect(view.tableroDejado).toBeNull();
});

it('a board that was left open keeps the columns chosen since; opened anew it has its own', () => {
  render(<Screen />);
  const columnas = { fixed: ['1'], autoShow: true };
  const board = normalizarTablero({ id: 'a', vista: 'grid', layout: 'trello', columnas });
  act(() => view.aplicarTablero(board));
  act(() => view.fijarColumna(2));
  act(() => view.aplicarTablero(board, { sigue: true }));
  expect(view.columnas.fixed).toEqual(['1', '2']);
  act(() => view.aplicarTablero(board));
  expect(view.columnas.fixed).toEqual(['1']);
});
