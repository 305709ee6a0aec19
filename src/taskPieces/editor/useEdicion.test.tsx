// @vitest-environment jsdom
import { act } from 'react';
import { expect, it } from 'vitest';
import type { ScreenTask } from '../../records/task';
import { render } from '../../ui/testing';
import { type EdicionDeTarea, edicionDe } from './edition';
import { useEdicion } from './useEdicion';

const task: ScreenTask = { id: 7, title: 'Pintar', status: 'pending', due_date: '2026-03-09' };

let edition: EdicionDeTarea;
let edit: ReturnType<typeof useEdicion>[1];
function Editor({ task: shown, inicial }: { task: ScreenTask; inicial?: EdicionDeTarea }) {
  [edition, edit] = useEdicion(shown, inicial);
  return null;
}

it('takes over what others change meanwhile, and keeps what was written here', () => {
  const { show } = render(<Editor task={task} />);
  act(() => edit((before) => ({ ...before, title: 'Pintar la sala' })));
  show(<Editor task={{ ...task, title: 'Pintura', due_date: '2026-03-20' }} />);
  expect(edition).toMatchObject({ title: 'Pintar la sala', due_date: '2026-03-20' });
});

it('opens with what could not be saved, and changes nothing else', () => {
  const inicial = { ...edicionDe(task), title: 'Pintar la sala' };
  const { show } = render(<Editor task={task} inicial={inicial} />);
  show(<Editor inicial={inicial} task={{ ...task, due_date: null }} />);
  expect(edition).toMatchObject({ title: 'Pintar la sala', due_date: null });
});

it('remembers what a description grew from, whatever others make of it meanwhile', () => {
  const { show } = render(<Editor task={{ ...task, description: 'Blanco' }} />);
  const write = (description: string) => act(() => edit((before) => ({ ...before, description })));
  write('Blanco mate');
  show(<Editor task={{ ...task, description: 'Blanco, dos manos' }} />);
  write('Blanco mate, el lunes');
  expect(edition).toMatchObject({
    description: 'Blanco mate, el lunes',
    description_base: 'Blanco',
  });
});
