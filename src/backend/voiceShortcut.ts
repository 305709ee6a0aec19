import { IS_NATIVE_IOS } from '../platform/detect';
import { messageOf } from '../platform/messageOf';
import { nativePlugin, onAppEvent } from '../platform/nativeShell';
import { createApiToken, revokeApiToken } from './calls/workspaces';
import { FUNCTIONS_BASE_URL } from './config';
import { reportVoiceShortcutFailure } from './diagnostics';

/** The system runs the shortcut while the app is closed, with an API token of its own. */
type VoiceShortcut = {
  estado(): Promise<{ activo: boolean; id: string; disponible: boolean }>;
  guardar(shortcut: { token: string; id: string; funcionesUrl: string }): Promise<void>;
  /** Answers the id of the token that was stored, or an empty text. */
  borrar(): Promise<{ id: string }>;
  diagnostico(): Promise<{ texto: string }>;
};

const shortcut = () => (IS_NATIVE_IOS ? nativePlugin<VoiceShortcut>('AtajoDeVoz') : null);

export async function activarAtajoDeVoz(token: string | null, workspaceId: string | null) {
  const plugin = shortcut();
  if (!plugin || !token || !workspaceId) return;
  revisarAtajoDeVoz();
  try {
    const { activo, disponible } = await plugin.estado();
    if (!disponible || activo) return;
    const made = await createApiToken(workspaceId, 'Atajo de voz (iPhone)', 'atajo', token);
    if (!made?.token || !made.id) return;
    const funcionesUrl = FUNCTIONS_BASE_URL;
    await plugin.guardar({ token: made.token, id: String(made.id), funcionesUrl });
  } catch (error) {
    warn('no se pudo activar', error);
  }
}

/** At sign-out: forgets the token on the device and revokes it on the server. */
export async function revocarAtajoDeVoz(token: string | null) {
  const plugin = shortcut();
  if (!plugin) return;
  try {
    const { id } = await plugin.borrar();
    if (id && token) await revokeApiToken(id, token);
  } catch (error) {
    warn('no se pudo revocar', error);
  }
}

/** Reports what went wrong while the app was closed. */
export function revisarAtajoDeVoz() {
  shortcut()
    ?.diagnostico()
    .then(({ texto }) => {
      if (texto.includes('✗')) reportVoiceShortcutFailure(texto);
    })
    .catch(() => {});
}

/** Checks each time the app comes to the front. Returns the function that stops. */
export function vigilarAtajoDeVoz(): () => void {
  if (!shortcut()) return () => {};
  return onAppEvent('appStateChange', ({ isActive }) => {
    if (isActive) revisarAtajoDeVoz();
  });
}

function warn(what: string, error: unknown) {
  console.warn(`[atajoDeVoz] ${what}:`, messageOf(error) || error);
}
