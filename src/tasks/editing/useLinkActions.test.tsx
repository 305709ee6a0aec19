// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import type { AuthContextValue } from '../../backend/session';
import { AuthContext } from '../../backend/session/AuthContext';
import { fakeBackend, tokenFor } from '../../backend/testing/fakeBackend';
import { storeTokens } from '../../backend/tokens';
import type { KnowledgeEntity } from '../../records/entity';
import type { ScreenTask } from '../../records/task';
import { render } from '../../ui/testing';
import type { TaskOperations } from '../store/types';
import { type LinkActions, useLinkActions } from './useLinkActions';

const ANA = { id: 1, name: 'Ana' };
const SUR = { id: 2, name: 'Sur' };
/** As this page last read it. */
const TASK = { id: 7, title: 'Llamar', related_entities: { people: [ANA], projects: [SUR] } };
const task = TASK as unknown as ScreenTask;

const operations = {
  buscar: () => task,
  async cambiarTarea(id, _, guardar) {
    await guardar({ clave: 'w', id, token: 'token' });
    return true;
  },
} as Partial<TaskOperations> as TaskOperations;

let actions!: LinkActions;
function Actions() {
  actions = useLinkActions(operations, 'w');
  return null;
}

beforeEach(() => {
  storeTokens(tokenFor(3600));
  render(
    <AuthContext value={{ getToken: () => 'token' } as AuthContextValue}>
      <Actions />
    </AuthContext>,
  );
});

const beto = { id: 3, name: 'Beto' };
const norte = { id: 4, name: 'Norte' };

test.each<[string, () => Promise<boolean>, object]>([
  [
    'linking',
    () => actions.vincular(task, 'persona', { id: 3, canonical_name: 'Beto' } as KnowledgeEntity),
    { sumar: [beto], sacar: [] },
  ],
  ['taking off', () => actions.desvincular(task, 'persona', 1), { sumar: [], sacar: [{ id: 1 }] }],
  [
    'a drop into another column',
    () => actions.reasignar(task, [{ dimension: 'proyecto', de: '2', a: norte }]),
    { sumar: [norte], sacar: [{ id: 2 }] },
  ],
  [
    'another list of an outside tool',
    () => actions.mandarA(task, { clickup_target_list_id: '9', projects: [norte, SUR] }),
    { relatedEntities: { clickup_target_list_id: '9' }, sumar: [norte], sacar: [] },
  ],
])('%s names only what comes and goes: others may have linked more', async (_, change, sent) => {
  const { calls } = fakeBackend({ '*': () => ({ body: { data: {}, stats: {} } }) });
  await change();
  const { body } = calls.find(({ name }) => name === 'update-task-relations') ?? {};
  expect(body).toEqual({
    request_id: expect.any(String),
    task_id: 7,
    workspace_id: 'w',
    relatedEntities: {},
    ...sent,
  });
});
