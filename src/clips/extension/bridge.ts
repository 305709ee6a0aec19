import { BACKEND_URL } from '../../backend/config';
import { newUuid } from '../../platform/uuid';

/** What the browser extension says of itself. */
export interface ExtensionState {
  /** It saves pages to a workspace already. */
  connected: boolean;
  /** The name of that workspace. */
  ws: string;
}

export interface ClipperPairingMessage {
  type: 'qv-clipper-connect';
  code: string;
}

interface Answer {
  type: 'qv-clipper-answer';
  id: string;
  ok?: boolean;
  connected?: boolean;
  ws?: string;
}

const PRESENT_MS = 700;
const CONNECTED_MS = 8000;

/**
 * The extension has a script of its own in this window. Frames can write to the window, too: what they say
 * counts for nothing, and what is said here reaches none of them.
 */
function ask(message: object, patience: number): Promise<Answer | null> {
  const id = newUuid();
  return new Promise((resolve) => {
    const finish = (answer: Answer | null) => {
      clearTimeout(timer);
      window.removeEventListener('message', hear);
      resolve(answer);
    };
    const hear = ({ source, origin, data }: MessageEvent) => {
      if (source !== window || origin !== window.location.origin) return;
      if (data?.type === 'qv-clipper-answer' && data.id === id) finish(data);
    };
    const timer = setTimeout(() => finish(null), patience);
    window.addEventListener('message', hear);
    window.postMessage({ ...message, id }, window.location.origin);
  });
}

/** Null where no extension answers. */
export async function detectarExtension(): Promise<ExtensionState | null> {
  const answer = await ask({ type: 'qv-clipper-hello' }, PRESENT_MS);
  return answer && { connected: answer.connected === true, ws: String(answer.ws ?? '') };
}

/** Fails with "NO_EXTENSION" where nobody answers, with "NO_BRIDGE" where the extension couldn't take it. */
export async function enviarAExtension(message: ClipperPairingMessage): Promise<void> {
  const answer = await ask(message, CONNECTED_MS);
  if (!answer) throw new Error('NO_EXTENSION');
  if (!answer.ok) throw new Error('NO_BRIDGE');
}

/** All that the extension needs to save pages to a workspace: where, and with which token. */
export function codigoDeConexion(token: string, workspace: { id: string; name: string }): string {
  const code = JSON.stringify({ v: 1, server: BACKEND_URL, workspace, token });
  const bytes = String.fromCharCode(...new TextEncoder().encode(code));
  return btoa(bytes).replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');
}
