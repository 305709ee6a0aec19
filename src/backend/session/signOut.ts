import { RECORDED_SOUND, removeDatabase, SCREENSHOTS } from '../../platform/database';
import { removeKey, storedKeys } from '../../platform/storage';
import { type CallResult, callWithOptionalAuth } from '../settledCalls';
import { revocarAtajoDeVoz } from '../voiceShortcut';

const FAREWELL_LIMIT_MS = 5_000;

const CACHED_KEYS = [
  'selectedWorkspaceId',
  'userProfile',
  'workspaceMembers',
  'classes',
  'instances',
  'documents',
  'meetings',
  'tasks',
  'dailyNotes',
];

/** Choices of the device, not of the person. */
const KEPT = /^(theme|language|cookie)/i;
const KEPT_KEYS = ['qv_install_id', 'qv_compartidos_visto'];
const CACHED = /^(workspace_|ws_|qv_|doc_|tab|dn_|kb_|intelligence_)|cache/;

/** Removes what the application has stored about the person who signs out. */
export function forgetCachedKeys() {
  for (const key of CACHED_KEYS) removeKey(key);
  for (const key of storedKeys()) {
    if (KEPT.test(key) || KEPT_KEYS.includes(key)) continue;
    if (CACHED.test(key)) removeKey(key);
  }
  removeDatabase(RECORDED_SOUND);
  removeDatabase(SCREENSHOTS);
}

/** What needs the living session comes first: the last saves, and revoking the voice shortcut's token. */
export async function endSessionOnServer(token: string | null, saved?: Promise<void>) {
  const farewell = Promise.all([saved, revocarAtajoDeVoz(token)]);
  await Promise.race([farewell, new Promise((resolve) => setTimeout(resolve, FAREWELL_LIMIT_MS))]);
  const { success, error } = await logoutRequest(token);
  if (!success) console.error('Error during logout API call:', error);
}

/** Ends the session with every token that was made from it. */
async function logoutRequest(token: string | null): Promise<CallResult> {
  if (!token) return { success: true };
  return callWithOptionalAuth(['/auth-logout', 'POST', { token }]);
}
