// @vitest-environment jsdom
import { act } from 'react';
import { expect, it } from 'vitest';
import { normalizarTablero, type Tablero } from '../../records/board';
import { render } from '../../ui/testing';
import { unirTableros } from './stored';
import { PLANTILLAS, useEdicionDeTableros } from './useEdicionDeTableros';
import { difiere } from './useTableroAbierto';

const board = (id: string, fields: object = {}) => normalizarTablero({ id, nombre: id, ...fields });
const { nombre: _, ...pantalla } = board('x', { vista: 'grid', layout: 'trello' });

type Edicion = ReturnType<typeof useEdicionDeTableros>;
interface EdicionProps {
  propios: Tablero[];
  seleccion: string | null;
}

let edition: Edicion;
function Editor({ propios, seleccion }: EdicionProps) {
  edition = useEdicionDeTableros({ propios, seleccion, pantalla });
  return null;
}

const edit = (propios: Tablero[], seleccion: string | null = null) =>
  render(<Editor propios={propios} seleccion={seleccion} />);
const run = (change: (now: Edicion) => void) => act(() => change(edition));
const names = () => edition.boards.map(({ nombre }) => nombre);

it('boards are put in order, copied and deleted', () => {
  edit([board('a'), board('b'), board('c')]);
  expect(edition.selected).toBe('a');
  run(({ mover }) => mover('a', 'c'));
  expect(names()).toEqual(['b', 'c', 'a']);
  run(({ mover }) => mover('a', 'b'));
  expect(names()).toEqual(['a', 'b', 'c']);
  run(({ duplicar, boards }) => duplicar(boards[1] as Tablero));
  expect(names()).toEqual(['a', 'b', expect.stringContaining('b ('), 'c']);
  expect(edition).toMatchObject({ porNombrar: true, selected: edition.boards[2]?.id });
  for (const _ of names()) run(({ eliminar, selected }) => eliminar(selected));
  expect(edition).toMatchObject({ selected: PLANTILLAS, tablero: null });
});

it('a new board is the present screen, and always one that can be drawn', () => {
  edit([board('a')], 'nuevo');
  expect(edition).toMatchObject({
    porNombrar: true,
    tablero: { vista: 'grid', layout: 'trello' },
  });
  run(({ cambiar }) => cambiar({ layout: 'timeline' }));
  run(({ cambiar }) => cambiar({ vista: 'urgency' }));
  expect(edition.tablero).toMatchObject({ vista: 'urgency', layout: 'list' });
});

it('what another page did to them meanwhile is kept, and so is what was deleted here', () => {
  const { show } = edit([board('a'), board('b'), board('c'), board('d')]);
  run(({ eliminar }) => eliminar('a'));
  run(({ elegir }) => elegir('c'));
  run(({ cambiar }) => cambiar({ nombre: 'mío' }));
  const now = [board('a'), board('b', { nombre: 'suyo' }), board('c'), board('e')];
  show(<Editor propios={now} seleccion={null} />);
  expect(edition.terminados().map(({ nombre }) => nombre)).toEqual(['suyo', 'mío', 'e']);
});

const PERSONA = { dim: 'persona', id: '1', nombre: 'Ana' };
it.each<[object, object, boolean]>([
  [{}, {}, false],
  [{ estados: { wip: true } }, {}, true],
  // Only what the board can have counts.
  [{ vista: 'status' }, { vista: 'status', recorte: PERSONA }, true],
  [{ vista: 'urgency' }, { vista: 'urgency', recorte: PERSONA }, false],
  [{ vista: 'grid', layout: 'trello' }, { columnas: { fixed: ['2'] } }, true],
  [{ vista: 'grid', layout: 'trello' }, { columnas: { fixed: [], autoShow: true } }, false],
  [
    { vista: 'grid', layout: 'trello', columnas: { fixed: ['1', '2'] } },
    { columnas: { fixed: ['2', '1'] } },
    false,
  ],
  [{ vista: 'grid', layout: 'list' }, { columnas: { fixed: ['2'] } }, false],
  [{ vista: 'people', layout: 'timeline' }, { fila: { id: '1', nombre: 'Ana' } }, true],
])('a board %o differs from the screen %o: %s', (saved, screen, expected) => {
  expect(difiere(board('a', saved), board('x', screen))).toBe(expected);
});

it('boards changed on two devices at once are all kept', () => {
  const antes = ['igual', 'mío', 'suyo', 'borrado acá', 'borrado allá'].map((id) => board(id));
  const [igual, mio, suyo, acá, allá] = antes as [Tablero, Tablero, Tablero, Tablero, Tablero];
  const mine = { ...mio, nombre: 'cambiado acá' };
  const theirs = { ...suyo, nombre: 'cambiado allá' };
  const [nuevo, otro] = [board('nuevo'), board('otro')];
  const united = unirTableros({
    antes,
    aca: [nuevo, igual, mine, suyo, allá],
    alla: [igual, mio, theirs, acá, otro],
  });
  expect(united).toEqual([nuevo, igual, mine, theirs, otro]);
});
