// @vitest-environment jsdom
import { act } from 'react';
import { MemoryRouter, useLocation } from 'react-router';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { render } from '../../ui/testing';
import { AppRoutes } from './AppRoutes';

const session = { isAuthenticated: false, loading: false, user: null as { id: string } | null };
const workspaces = {
  userWorkspaces: [] as { id: string }[],
  listState: 'known',
  loading: false,
  selectedWorkspaceId: null as string | null,
};
const account = { isAdmin: false, resolved: true };

vi.mock('../../backend/session', () => ({
  useAuth: () => session,
  useAccountFlags: () => account,
}));
vi.mock('../../backend/workspace', () => ({ useWorkspace: () => workspaces }));
vi.mock('./pages', () => {
  const names = ['LoginPage', 'SignupPage', 'ConfirmEmailPage', 'AuthCallbackPage', 'Workspace'];
  const pages = [
    ...names,
    'NotionCallbackPage',
    'OAuthConsentPage',
    'DeleteAccountPage',
    'ConsolePage',
    'DevicesPage',
    'VotePage',
    'DigestMailPage',
    'PublicDocumentPage',
    'PublicArtifactPage',
    'ClipperPairPage',
  ].map((name) => [name, () => name]);
  const PrimerWorkspacePage = ({ ensayo }: { ensayo?: { workspaceId: string } }) =>
    ensayo ? `rehearsal in ${ensayo.workspaceId}` : 'first workspace';
  return { ...Object.fromEntries(pages), PrimerWorkspacePage };
});
vi.mock('./WorkspaceListFailure', () => ({ WorkspaceListFailure: () => 'failure' }));

let address = '';
function Address() {
  const { pathname, search } = useLocation();
  address = pathname + search;
  return null;
}

async function open(path: string) {
  const { container } = render(
    <MemoryRouter initialEntries={[path]}>
      <Address />
      <AppRoutes />
    </MemoryRouter>,
  );
  await act(async () => {});
  return container.textContent;
}

function signIn(...ids: string[]) {
  Object.assign(session, { isAuthenticated: true, user: { id: 'ana' } });
  workspaces.userWorkspaces = ids.map((id) => ({ id }));
}

beforeEach(() => {
  localStorage.clear();
  window.quorvanelleDesktop = undefined;
  Object.assign(session, { isAuthenticated: false, loading: false, user: null });
  Object.assign(workspaces, { userWorkspaces: [], listState: 'known', loading: false });
  Object.assign(account, { isAdmin: false, resolved: true });
});

describe('without a session', () => {
  it.each([
    ['/', '/login'],
    ['/no/such/page', '/login'],
    ['/devices?a=1&b=x y', `/login?redirect_to=${encodeURIComponent('/devices?a=1&b=x y')}`],
    ['/probar-alta', '/login?redirect_to=%2Fprobar-alta'],
  ])('%s leads to %s', async (path, expected) => {
    expect(await open(path)).toBe('LoginPage');
    expect(address).toBe(expected);
  });

  it('a first visit in the desktop application begins with the sign-up', async () => {
    window.quorvanelleDesktop = { isDesktop: true };
    expect(await open('/')).toBe('SignupPage');
    localStorage.setItem('yaEntroAlgunaVez', '1');
    expect(await open('/')).toBe('LoginPage');
  });

  it('waits for the stored session', async () => {
    session.loading = true;
    expect(await open('/workspace')).toBe('Loading workspace');
    expect(address).toBe('/workspace');
  });
});

it('old addresses of workstreams lead to their section', async () => {
  signIn('w1');
  expect(await open('/proyectos?p=Plan norte')).toBe('Workspace');
  expect(address).toBe('/workspace?tab=workstreams&workstream=Plan%20norte');
});

describe('the workspace address', () => {
  it.each([
    ['known', [], 'first workspace'],
    ['known', ['w1'], 'Workspace'],
    ['failed', [], 'failure'],
    ['failed', ['w1'], 'Workspace'],
    ['loading', [], 'Loading workspace'],
  ])('with a list that is %s and holds %j', async (listState, ids, shown) => {
    signIn(...ids);
    workspaces.listState = listState;
    expect(await open('/workspace/docs')).toBe(shown);
  });

  it('shows nobody the first-workspace page before the user is known', async () => {
    signIn();
    session.user = null;
    expect(await open('/workspace')).toBe('Loading workspace');
  });
});

it('only administrators rehearse the first steps', async () => {
  signIn('w1');
  expect(await open('/probar-alta')).toBe('Workspace');
  account.isAdmin = true;
  expect(await open('/probar-alta')).toBe('rehearsal in w1');
  workspaces.selectedWorkspaceId = 'w2';
  expect(await open('/probar-alta')).toBe('rehearsal in w2');
});
