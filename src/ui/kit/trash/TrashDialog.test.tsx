// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { ServerFunctionError } from '../../../backend/caller';
import {
  manageTrashList,
  manageTrashPurge,
  manageTrashRestore,
  type TrashItem,
} from '../../../backend/calls/trash';
import { eventBus } from '../../../backend/events';
import { click, render } from '../../testing';
import { TrashDialog } from './TrashDialog';

vi.mock('../../../backend/calls/trash');

const item = (id: number, name: string, day: string): TrashItem => ({
  id,
  name,
  deleted_at: `2027-01-${day}T10:00:00Z`,
});
const EMPTY = { documents: [], canvases: [], meetings: [], clips: [], entities: [] };

beforeEach(() => {
  vi.resetAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.mocked(manageTrashList).mockResolvedValue({
    ...EMPTY,
    documents: [item(1, 'Plan', '02')],
    meetings: [item(1, 'Semanal', '03')],
  });
});

const show = (modo?: 'entidades') =>
  act(async () => {
    render(
      <TrashDialog
        isOpen
        onClose={() => {}}
        workspaceId="w"
        modo={modo}
        quienesVen={({ guests }) => `${guests}`}
      />,
    );
  });
const names = () => [...document.querySelectorAll('li strong')].map((row) => row.textContent);
const press = (label: string, index = 0) => {
  const buttons = [...document.querySelectorAll('button')].filter(
    (button) => (button.textContent || button.ariaLabel?.split(': ')[0]) === label,
  );
  return act(async () => click(buttons[index] as Element));
};

test('lists the newest first; what is restored leaves, what fails stays and says so', async () => {
  await show();
  expect(names()).toEqual(['Semanal', 'Plan']);
  await press('Restore', 1);
  expect(vi.mocked(manageTrashRestore).mock.calls[0]?.slice(0, 3)).toEqual(['w', 'document', 1]);
  expect(names()).toEqual(['Semanal']);

  const said: string[] = [];
  const unsubscribe = eventBus.on('error:show', ({ mensaje }) => said.push(mensaje));
  vi.mocked(manageTrashRestore).mockRejectedValue(new Error('Sin permiso.'));
  await press('Restore');
  expect(names()).toEqual(['Semanal']);
  expect(said).toEqual(['Sin permiso.']);
  unsubscribe();
});

test('nothing goes for good before that is confirmed', async () => {
  await show();
  await press('Delete for good');
  expect(manageTrashPurge).not.toHaveBeenCalled();
  await press('Delete');
  expect(manageTrashPurge).toHaveBeenCalledWith('w', 'meeting', 1);
  expect(names()).toEqual(['Plan']);
});

test('a list that fails can be asked for again; the Atlas asks for its own', async () => {
  vi.mocked(manageTrashList).mockRejectedValueOnce(new Error());
  await show('entidades');
  expect(document.body.textContent).toContain("Couldn't read the trash");
  vi.mocked(manageTrashList).mockResolvedValue(EMPTY);
  await press('Try again');
  expect(manageTrashList).toHaveBeenLastCalledWith('w', null, ['entity']);
  expect(document.body.textContent).toContain('The trash is empty');
});

test('whoever restores what becomes a part of something else hears first who sees more', async () => {
  await show();
  const told = { account: null, guests: ['zoe@example.org'] };
  const refusal = new ServerFunctionError('Otros verían más.', 409, {
    code: 'sin_avisar',
    ...told,
  });
  vi.mocked(manageTrashRestore).mockRejectedValueOnce(refusal);
  await press('Restore');
  expect(names()).toHaveLength(2);
  const question = [...document.querySelectorAll('[role=dialog],[role=alertdialog]')].at(-1);
  expect(question?.textContent).toContain('zoe@example.org');
  await act(async () => click([...(question?.querySelectorAll('button') ?? [])].at(-1) as Element));
  expect(vi.mocked(manageTrashRestore).mock.lastCall?.at(-1)).toEqual(told);
  expect(names()).toEqual(['Plan']);
});
