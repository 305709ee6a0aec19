// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { eventBus } from '../../backend/events';
import { AuthContext } from '../../backend/session/AuthContext';
import type { AuthContextValue } from '../../backend/session/types';
import { type Answer, type Call, fakeBackend } from '../../backend/testing/fakeBackend';
import { traducir } from '../../i18n';
import { normalizarTablero } from '../../records/board';
import { nuevaHoja, nuevoGrupo } from '../../records/conditions';
import type { Colaborador, ResumenDeExternas } from '../../records/sharing';
import type { OfertaDeDeshacer } from '../../ui/kit/notices/avisos';
import { click, enter, press, render, until } from '../../ui/testing';
import { ThemeProvider } from '../../ui/theme';
import { CompartirTableroModal, ShareRecapModal } from '.';
import { TEXTOS } from './textos';

afterEach(() => vi.unstubAllGlobals());

const zoe: Colaborador = {
  user_id: 'z',
  email: 'zoe@example.com',
  permission: 'view',
  include_tree: false,
  tambien_por_team: false,
  acepto: true,
  es_mio: true,
};
const refused: Answer = { status: 500, body: { error: 'Algo falló.' } };
/** Answers `manage-shares` and its kin by their action. */
const byAction = (answers: Record<string, Answer | ((call: Call) => Answer)>) => (call: Call) => {
  const answer = answers[String(call.body.action)] ?? { body: { items: [] } };
  return typeof answer === 'function' ? answer(call) : answer;
};

function show(dialog: ReactNode) {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const session = { token: 't', getToken: () => 't' } as unknown as AuthContextValue;
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  render(
    <ThemeProvider>
      <AuthContext value={session}>
        <QueryClientProvider client={client}>{dialog}</QueryClientProvider>
      </AuthContext>
    </ThemeProvider>,
  );
}

const text = () => document.querySelector('[role=dialog]')?.textContent ?? '';
const button = (spanish: string) => {
  const label = traducir(spanish);
  const all = [...document.querySelectorAll<HTMLButtonElement>('[role=dialog] button')];
  const found = all.findLast((each) => each.title === label || each.textContent === label);
  if (!found) throw new Error(`No button "${label}"`);
  return found;
};
const recap = (props: { canPublish?: boolean } = {}) => (
  <ShareRecapModal
    isOpen
    onClose={() => {}}
    meetingId={7}
    meetingName="Semanal"
    lugar={{ workspace_id: 'w', parent_document_id: null }}
    {...props}
  />
);
const publication = { slug: null, is_public: false, include_tree: false, propietario: 'Ana' };

test('what the server refuses about somebody’s access is put back and said', async () => {
  fakeBackend({
    'manage-shares': byAction({
      people: { body: { items: [zoe] } },
      share: refused,
      unshare: refused,
    }),
    'manage-teams': () => ({ body: { data: { mios: [], soy_miembro: [] } } }),
    'manage-publications': () => ({ body: { data: publication } }),
  });
  show(recap());
  await until(() => button('Quitar'));
  click(button('Sólo lectura — click para que pueda editar'));
  expect(button('Puede editar — click para dejarlo en sólo lectura')).toBeTruthy();
  await until(() => expect(text()).toContain('Algo falló.'));
  expect(button('Sólo lectura — click para que pueda editar')).toBeTruthy();

  click(button('Quitar'));
  expect(text()).not.toContain(zoe.email);
  await until(() => expect(text()).toContain(zoe.email));
});

test('who only adds people takes back what they gave, and can give it again', async () => {
  const leo = { ...zoe, user_id: 'l', email: 'leo@example.com', es_mio: false };
  let items = [zoe, leo];
  const { calls } = fakeBackend({
    'manage-shares': byAction({
      people: () => ({ body: { items } }),
      unshare() {
        items = [leo];
        return { body: { sigue_por_team: false } };
      },
      share() {
        items = [leo, zoe];
        return { body: { collaborator: zoe } };
      },
    }),
  });
  const offers: OfertaDeDeshacer[] = [];
  const stop = eventBus.on('undo:show', (offer) => offers.push(offer));
  show(recap({ canPublish: false }));
  await until(() => expect(text()).toContain(leo.email));
  click(button('Quitar'));
  await until(() => expect(offers).toHaveLength(1));
  expect(text()).not.toContain(zoe.email);
  expect(() => button('Quitar')).toThrow();
  await offers[0]?.onUndo();
  await until(() => expect(text()).toContain(zoe.email));
  const given = calls.find(({ body }) => body.action === 'share');
  expect(given?.body).toMatchObject({ email: zoe.email, permission: 'view' });
  stop();
});

test('Enter says what is wrong with an address, though the button is off', async () => {
  fakeBackend({ 'manage-shares': byAction({}) });
  show(recap({ canPublish: false }));
  const field = document.querySelector<HTMLInputElement>('input[list]');
  if (!field) throw new Error('No field');
  enter(field, 'zoe@');
  expect(button('Invitar').disabled).toBe(true);
  press(field, 'Enter');
  expect(text()).toContain('ana@example.com).');
});

test('whoever has no account yet can be asked to create one, and where is said', async () => {
  const error = 'No hay ninguna cuenta de Quorvanelle con ese email.';
  const share = { status: 404, body: { error, code: 'sin_cuenta' } };
  fakeBackend({ 'manage-shares': byAction({ share }) });
  show(recap({ canPublish: false }));
  const field = document.querySelector<HTMLInputElement>('input[list]');
  if (!field) throw new Error('No field');
  enter(field, 'clara@example.com');
  press(field, 'Enter');
  await until(() => expect(text()).toContain(`${location.origin}/signup`));
  expect(field.value).toBe('clara@example.com');
});

test('who received something only adds people, and reads why they can’t', async () => {
  const { names } = fakeBackend({
    'manage-shares': byAction({ people: { status: 403, body: { error: 'No' } } }),
  });
  show(recap({ canPublish: false }));
  expect(text()).toContain(traducir('Invitar a otros'));
  await until(() => expect(text()).toContain(TEXTOS.meeting.sinPermiso));
  expect(document.querySelector('[role=dialog] input')).toBeNull();
  expect(text()).not.toContain(traducir('Enlace público'));
  expect(new Set(names())).toEqual(new Set(['manage-shares']));
});

test('a board that turns out to bring tasks of other tools asks before anybody gets it', async () => {
  const nothing: ResumenDeExternas = {
    hay: false,
    herramientas: [],
    clickup: 0,
    jira: 0,
    entidades: [],
    confirmadas: true,
    sinExternas: false,
  };
  const resumen: ResumenDeExternas = {
    ...nothing,
    hay: true,
    herramientas: ['jira'],
    jira: 2,
    confirmadas: false,
  };
  let brings = nothing;
  const { calls } = fakeBackend({
    'manage-boards': byAction({
      own: { body: { data: [{ pref_id: 'b', board_id: 'server-b' }] } },
      summary: () => ({ body: { data: brings } }),
      save: { body: { data: { board_id: 'server-b' } } },
    }),
    'manage-shares': byAction({
      share({ body }) {
        if (body.confirmar_externas) return { body: { collaborator: zoe } };
        brings = resumen;
        return { status: 409, body: { error: 'Trae tareas', code: 'con_externas', resumen } };
      },
    }),
    'manage-teams': () => ({ body: { data: { mios: [], soy_miembro: [] } } }),
  });
  const condiciones = { raiz: nuevoGrupo('all', [nuevaHoja('project', '3')]) };
  const tablero = normalizarTablero({ id: 'b', nombre: 'Portal', condiciones });
  show(<CompartirTableroModal isOpen onClose={() => {}} tablero={tablero} workspaceId="w" />);
  const field = document.querySelector<HTMLInputElement>('input[list]');
  if (!field) throw new Error('No field');
  enter(field, ' zoe@example.com ');
  click(button('Compartir'));
  await until(() => expect(text()).toContain(traducir('{{n}} de Jira', { n: 2 })));
  expect(button('Compartir').disabled).toBe(true);

  const box = document.querySelector('[type=checkbox]');
  if (box) click(box);
  click(button('Compartir'));
  await until(() => expect(text()).toContain(`${traducir('Lo ven')} 1`));
  expect(calls.at(-1)?.body).toMatchObject({ email: 'zoe@example.com', herramientas: ['jira'] });
});

test('what a shared board brings later is agreed to, though the server takes no change of it before', async () => {
  let resumen: ResumenDeExternas = {
    hay: true,
    herramientas: ['jira'],
    clickup: 0,
    jira: 2,
    entidades: [],
    confirmadas: false,
    sinExternas: false,
  };
  fakeBackend({
    'manage-boards': byAction({
      own: { body: { data: [{ pref_id: 'b', board_id: 'server-b' }] } },
      summary: () => ({ body: { data: resumen } }),
      save: { status: 409, body: { error: 'Trae tareas', code: 'con_externas', resumen } },
      decide() {
        resumen = { ...resumen, confirmadas: true };
        return { body: { data: resumen } };
      },
    }),
    'manage-shares': byAction({ people: { body: { items: [zoe] } } }),
    'manage-teams': () => ({ body: { data: { mios: [], soy_miembro: [] } } }),
  });
  const condiciones = { raiz: nuevoGrupo('all', [nuevaHoja('project', '3')]) };
  const tablero = normalizarTablero({ id: 'b', nombre: 'Portal', condiciones });
  show(<CompartirTableroModal isOpen onClose={() => {}} tablero={tablero} workspaceId="w" />);
  await until(() => button('Entendido'));
  click(button('Entendido'));
  await until(() => expect(resumen.confirmadas).toBe(true));
});
