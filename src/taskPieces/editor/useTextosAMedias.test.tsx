// @vitest-environment jsdom
import { act } from 'react';
import { expect, it } from 'vitest';
import type { ScreenTask } from '../../records/task';
import { render } from '../../ui/testing';
import type { EdicionDeTarea } from './edition';
import { useEdicion } from './useEdicion';
import { useTextosAMedias } from './useTextosAMedias';

const task: ScreenTask = { id: 7, title: 'Pintar', description: 'Blanco', status: 'pending' };

let edition: EdicionDeTarea;
let edit: (change: Partial<EdicionDeTarea>) => void;
function Editor(props: { task: ScreenTask }) {
  const [present, setEdition] = useEdicion(props.task, undefined);
  edition = present;
  edit = (change) => setEdition((before) => ({ ...before, ...change }));
  useTextosAMedias('tarea', props.task, edition, edit);
  return null;
}

it('words that wait for the next page take back nothing that a colleague changes until then', () => {
  const first = render(<Editor task={task} />);
  act(() => edit({ description: 'Blanco mate' }));
  first.unmount();
  render(<Editor task={{ ...task, title: 'Pintar la sala', description: 'Blanco, dos manos' }} />);
  expect(edition).toMatchObject({
    title: 'Pintar la sala',
    description: 'Blanco mate',
    description_base: 'Blanco',
  });
});
