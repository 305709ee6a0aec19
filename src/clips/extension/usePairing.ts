/*
 * Keeps the state of pairing a workspace with the browser extension. On mounting it asks again and
 * again until the extension answers or the tries run out. After that, conectarExtension checks
 * that it is still there, makes a token and sends it as a code, while makeCode gives the same code
 * for copying by hand.
 */
import { useEffect, useState } from 'react';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { textoDeError } from '../../ui/textoDeError';
import { codigoDeConexion, detectarExtension, enviarAExtension } from './bridge';
import { BUSQUEDA_DE_LA_EXTENSION, crearTokenDeClipper } from './token';

export interface Paired {
  id: string;
  name: string;
}

type Status = 'checking' | 'missing' | 'installed' | 'connecting' | 'connected';

const { cadaMs, hastaLaPista, maximo } = BUSQUEDA_DE_LA_EXTENSION;

/** Looks for the browser extension, and hands it what it needs once somebody asks for that. */
export function usePairing(workspace: Paired) {
  const { getToken } = useAuth();
  const [status, setStatus] = useState<Status>('checking');
  /** The workspace that it saves to. */
  const [connectedTo, setConnectedTo] = useState('');
  const [hasHint, setHint] = useState(false);
  const [error, setError] = useState('');

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    let isGone = false;
    // Each look waits for its answer before the next is planned, so two never overlap. An answer
    // ends the search for good.
    const look = async (misses: number) => {
      const found = await detectarExtension();
      // Clearing the timer can't stop a look that is already waiting for its answer; this check
      // keeps it from setting state or planning another.
      if (isGone) return;
      if (found) {
        setHint(false);
        setConnectedTo(found.connected ? found.ws : '');
        setStatus(found.connected ? 'connected' : 'installed');
        return;
      }
      setStatus('missing');
      // A silent look takes 700 ms and the pause 1500 ms, so the hint comes at the 16th miss,
      // after about 34 seconds, and the search ends at the 40th, after about 86.
      setHint(misses >= hastaLaPista);
      if (misses < maximo) timer = setTimeout(() => void look(misses + 1), cadaMs);
    };
    void look(1);
    return () => {
      isGone = true;
      clearTimeout(timer);
    };
  }, []);

  // Every call requests a token of its own, so call it only when somebody asks for a code.
  const makeCode = async () =>
    codigoDeConexion(
      await crearTokenDeClipper(workspace.id, workspace.name, getToken()),
      workspace,
    );

  async function conectarExtension() {
    if (!workspace.id || status === 'connecting') return;
    setStatus('connecting');
    setError('');
    try {
      // One that has gone meanwhile would leave a token that nobody holds.
      if (!(await detectarExtension())) throw new Error('NO_EXTENSION');
      await enviarAExtension({ type: 'qv-clipper-connect', code: await makeCode() });
      setConnectedTo(workspace.name);
      setStatus('connected');
    } catch (failure) {
      console.error('clipper connect:', failure);
      setError(reasonOf(failure));
      // Also after a failed switch from another workspace: this status brings the connect button
      // back, and connectedTo still holds the earlier name.
      setStatus('installed');
    }
  }

  return { status, connectedTo, hasHint, error, setError, conectarExtension, makeCode };
}

function reasonOf(failure: unknown): string {
  // These two messages are codes from the bridge, not text for people; other failures go through
  // textoDeError.
  const isLost = failure instanceof Error && /^NO_(EXTENSION|BRIDGE)$/.test(failure.message);
  return isLost
    ? traducir('Se perdió la conexión con la extensión. Probá recargando la página.')
    : textoDeError(failure, traducir('No se pudo conectar la extensión'));
}
