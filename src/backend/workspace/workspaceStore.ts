import { traducir } from '../../i18n';

import { messageOf } from '../../platform/messageOf';
import { createSignal } from '../../platform/signal';
import { newUuid } from '../../platform/uuid';
import type { WorkspaceRecord, WorkspaceSettings } from '../../records/workspace';
import { getUserWorkspaces } from '../calls/workspaces';
import { eventBus } from '../events';
import { storedAccessToken } from '../tokens';
import { readWorkspaceData } from './readWorkspaceData';
import {
  forgetSelection,
  rememberedAmong,
  rememberedList,
  rememberList,
  rememberSelection,
} from './remembered';
import type { WorkspaceContextValue } from './types';

const SHORTEST_OVERLAY_MS = 500;

export type WorkspaceState = Pick<
  WorkspaceContextValue,
  | 'selectedWorkspaceId'
  | 'userWorkspaces'
  | 'listState'
  | 'workspaceData'
  | 'loading'
  | 'dataLoading'
  | 'error'
>;

const NOTHING_KNOWN: WorkspaceState = {
  selectedWorkspaceId: null,
  userWorkspaces: [],
  listState: 'loading',
  workspaceData: null,
  loading: false,
  dataLoading: false,
  error: null,
};

export type SessionOfStore = {
  userId: string | null;
  /** The session is still being restored, or a sign-in runs. */
  loading: boolean;
  getToken(): string | null;
};

const NO_SESSION: SessionOfStore = { userId: null, loading: true, getToken: () => null };

/**
 * The user's workspaces, the selected one and its data. Every answer is compared with a counter
 * and with the selection before it counts, so that a late one touches nothing.
 */
export function createWorkspaceStore() {
  // With a stored session, the list is on its way from the first moment.
  let state = { ...NOTHING_KNOWN, loading: storedAccessToken() !== null };
  let session = NO_SESSION;
  let listOwner: string | null = null;
  /** Whether the selection was made here, and isn't just where this page started. */
  let isOwnChoice = false;
  let listGeneration = 0;
  let listLoading = Promise.resolve();
  let dataGeneration = 0;
  let loads = 0;
  /** Which of them brought the data that is shown. */
  let shownLoad = 0;
  const changed = createSignal();

  function set(changes: Partial<WorkspaceState>) {
    state = { ...state, ...changes };
    changed.tell();
  }

  function requireToken(): string {
    const token = session.userId && (session.getToken() || storedAccessToken());
    if (!token) throw new Error('No authentication token available');
    return token;
  }

  function followSession(next: SessionOfStore) {
    session = next;
    const { userId, loading } = next;
    if (!userId) {
      listOwner = null;
      listGeneration += 1;
      listLoading = Promise.resolve();
      if (!loading) forgetEverything();
    } else if (!loading && userId !== listOwner) {
      startFor(userId);
    }
  }

  function forgetEverything() {
    dataGeneration += 1;
    forgetSelection();
    set(NOTHING_KNOWN);
  }

  function startFor(userId: string) {
    listOwner = userId;
    const list = rememberedList(userId);
    set({
      userWorkspaces: list ?? [],
      listState: list ? 'known' : 'loading',
      loading: !list,
      error: null,
    });
    // Not remembered again: this list may lack the workspace that was selected last.
    isOwnChoice = false;
    enter(list ? (rememberedAmong(list) ?? list[0]).id : null);
    loadUserWorkspaces({ silencioso: list !== null });
  }

  function enter(id: string | null) {
    dataGeneration += 1;
    set({ selectedWorkspaceId: id, workspaceData: null, dataLoading: false });
    if (id) loadWorkspaceData(id, { showLoader: true });
  }

  function switchWorkspace(id: string | null) {
    isOwnChoice = true;
    rememberSelection(id);
    if (id !== state.selectedWorkspaceId) enter(id);
  }

  /** Ends when the newest list is there, whoever asked for that. */
  function loadUserWorkspaces(options: { silencioso?: boolean } = {}): Promise<void> {
    listLoading = readList(options);
    return listLoading;
  }

  async function readList({ silencioso = false }) {
    const { userId } = session;
    if (!userId) return;
    listGeneration += 1;
    const generation = listGeneration;
    set(silencioso ? { error: null } : { error: null, loading: true });
    const before = state.userWorkspaces;
    try {
      const list = await getUserWorkspaces(requireToken());
      if (generation !== listGeneration) return listLoading;
      // It may lack what was created here while it was read.
      if (before !== state.userWorkspaces) return loadUserWorkspaces({ silencioso: true });
      rememberList(userId, list);
      tellIfLost(list);
      set({ userWorkspaces: list, listState: 'known', loading: false });
      selectFrom(list);
    } catch (error) {
      if (generation !== listGeneration) return listLoading;
      console.error('Error loading user workspaces:', error);
      set({
        error: messageOf(error) || 'Failed to load workspaces',
        listState: state.listState === 'known' ? 'known' : 'failed',
        loading: false,
      });
    }
  }

  function tellIfLost(list: WorkspaceRecord[]) {
    const { userWorkspaces, selectedWorkspaceId } = state;
    const isShown = ({ id }: WorkspaceRecord) => id === selectedWorkspaceId;
    const shown = userWorkspaces.find(isShown);
    if (!isOwnChoice || !shown || list.some(isShown)) return;
    const mensaje = traducir('El workspace «{{nombre}}» ya no está a tu alcance.', {
      nombre: shown.name,
    });
    eventBus.emit('notice:show', { id: newUuid(), mensaje, tipo: 'info', duracion: 8_000 });
  }

  /** A page starts where the user last was; from then on a choice in another tab doesn't move it. */
  function selectFrom(list: WorkspaceRecord[]) {
    const shown = list.find(({ id }) => id === state.selectedWorkspaceId);
    const remembered = rememberedAmong(list);
    const wanted = isOwnChoice ? (shown ?? remembered) : (remembered ?? shown);
    switchWorkspace((wanted ?? list[0])?.id ?? null);
  }

  async function loadWorkspaceData(id: string, { showLoader = false } = {}) {
    if (!session.userId || id !== state.selectedWorkspaceId) return;
    const startedAt = performance.now();
    if (showLoader) {
      dataGeneration += 1;
      set({ dataLoading: true, workspaceData: null });
    }
    const generation = dataGeneration;
    const isCurrent = () => generation === dataGeneration;
    const load = ++loads;
    set({ error: null });
    let result: Partial<Pick<WorkspaceState, 'workspaceData' | 'error'>>;
    try {
      const { data, files } = await readWorkspaceData(id, requireToken());
      result = { workspaceData: { files: state.workspaceData?.files, ...data } };
      void files.then((read) => {
        const { workspaceData } = state;
        if (workspaceData && isCurrent() && load === shownLoad) {
          set({ workspaceData: { ...workspaceData, ...read } });
        }
      });
    } catch (error) {
      result = { error: explain(error, id) };
    }
    if (!isCurrent()) return;
    // One that began later may have answered before this one.
    if (load > shownLoad) {
      if (result.workspaceData) shownLoad = load;
      // A reload in the background that fails leaves the data that is shown.
      const nothing = { workspaceId: id, documents: [], incompleto: true, readAt: 0 };
      const shown = state.workspaceData ?? nothing;
      set({ workspaceData: shown, ...result });
    }
    if (!showLoader) return;
    if (result.workspaceData) await overlayHasBeenSeen(startedAt);
    if (isCurrent()) set({ dataLoading: false });
  }

  function explain(error: unknown, workspaceId: string): string {
    console.error('❌ Error loading workspace data:', error);
    const errorMessage = messageOf(error);
    if (/Invalid JWT|401/.test(errorMessage)) {
      const { userId } = session;
      const tokenAvailable = Boolean(session.getToken() || storedAccessToken());
      console.error('🔐 AUTH ERROR DETAILS:', {
        workspaceId,
        userId,
        tokenAvailable,
        errorMessage,
      });
      return 'Access denied to workspace - verify you have access to this workspace. Check workspace_members table.';
    }
    if (errorMessage.includes('Network')) return 'Network error - check your connection';
    return 'Failed to load workspace data';
  }

  function changeList(list: WorkspaceRecord[]) {
    set({ userWorkspaces: list });
    if (session.userId) rememberList(session.userId, list);
  }

  return {
    state: () => state,
    subscribe: changed.listen,
    followSession,
    requireToken,

    actions: {
      switchWorkspace,
      loadUserWorkspaces,
      loadWorkspaceData,
      setError: (error: string | null) => set({ error }),
      addWorkspaceToList: (workspace: WorkspaceRecord) =>
        changeList([...state.userWorkspaces.filter(({ id }) => id !== workspace.id), workspace]),
      removeWorkspaceFromList: (id: string) =>
        changeList(state.userWorkspaces.filter((workspace) => workspace.id !== id)),
      patchWorkspaceSettings(id: string, settings: Partial<WorkspaceSettings>) {
        const patched = state.userWorkspaces.map((workspace) =>
          String(workspace.id) === String(id)
            ? { ...workspace, settings: { ...workspace.settings, ...settings } }
            : workspace,
        );
        changeList(patched);
      },
    },
  };
}

export type WorkspaceStore = ReturnType<typeof createWorkspaceStore>;

/** Long enough to be read as one step, and until the new data has been painted under it. */
async function overlayHasBeenSeen(startedAt: number) {
  const left = SHORTEST_OVERLAY_MS - (performance.now() - startedAt);
  if (left > 0) await new Promise((resolve) => setTimeout(resolve, left));
  await nextFrame();
  await nextFrame();
}

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));
