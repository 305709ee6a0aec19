import { askForWorkspaces } from '../backend/calls/workspaces';
import { storedAccessToken, storedUser } from '../backend/tokens';
import { rememberedList } from '../backend/workspace/remembered';
import { preloadEditorAfter } from '../editor/loading';
import { whenReachable } from '../ui/whenReachable';

/**
 * Whoever is signed in is on the way to today's note. What that needs is asked for at once: found one in the
 * other, on a slow line each would wait for the one before it. Answers come in the order of the questions, so
 * that the small ones, from which more follows, go first.
 */
export function fetchFirstScreen(): void {
  const token = storedAccessToken();
  if (!token) addEventListener('input', fetchWhileTheySignIn);
  if (!token || !location.pathname.startsWith('/workspace')) return;
  const workspaces = askForWorkspaces(token);
  fetchWorkspace();
  const section = new URLSearchParams(location.search).get('tab');
  if (section && section !== 'dailynotes') return;
  fetchNotes(isFirstVisit() ? workspaces.then(theirReadings) : Promise.resolve());
}

/** Nobody waits for anything while they write who they are. */
function fetchWhileTheySignIn(): void {
  if (!/^\/(login|signup)/.test(location.pathname)) return;
  removeEventListener('input', fetchWhileTheySignIn);
  fetchWorkspace();
  fetchNotes(Promise.resolve());
}

function fetchWorkspace(): void {
  whenReachable(() => import('../workspace/Workspace')).catch(missed);
}

function fetchNotes(beforeEditor: Promise<unknown>): void {
  whenReachable(() => import('../daily')).catch(missed);
  preloadEditorAfter(beforeEditor);
}

/** Whoever shows them hears of a failure. */
const missed = () => {};

/** The device doesn't know yet which workspace to read. */
function isFirstVisit(): boolean {
  const user = storedUser();
  return !user || !rememberedList(user.id);
}

/** They are asked for as soon as the list has been taken in. */
const theirReadings = () => new Promise((resolve) => setTimeout(resolve));
