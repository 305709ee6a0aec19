/*
 * Holds the state of a Notion import and the actions that move it on. A connection comes from
 * conectar or validar, both ending in ready; importar then uses its token and feeds the progress
 * back into the state. Every action clears the old error first, and a failure goes through fail,
 * which sets the text and the 'error' state together. While pages arrive, the caller is told
 * through onBlockChange.
 */
import { useEffect, useState } from 'react';
import { validateNotionToken } from '../../../backend/calls/notion';
import { useAuth } from '../../../backend/session';
import { textoDeError } from '../../../ui/textoDeError';
import { type Conexion, conectarNotion } from './connecting';
import { importarDeNotion, type Progreso, type Resultado } from './importing';

/**
 * Runs from 'idle' to 'ready', by way of 'validating' for a typed token, then to 'importing' and
 * 'done'. Notion's window has its own flag, isConnecting, and leaves this value alone until it has
 * an answer.
 */
type Estado = 'idle' | 'validating' | 'ready' | 'importing' | 'done' | 'error';

/** Brings pages of Notion along. What opens them there is known for as long as this is on the screen. */
export function useNotionImport(workspaceId: string, onBlockChange: (isBlocked: boolean) => void) {
  const { getToken } = useAuth();
  const [estado, setEstado] = useState<Estado>('idle');
  const [conexion, setConexion] = useState<Conexion | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [isConnecting, setConnecting] = useState(false);
  const [progreso, setProgreso] = useState<Progreso>({ done: 0, total: 0, current: '' });
  const [resultado, setResultado] = useState<Resultado | null>(null);

  const isImporting = estado === 'importing';
  // Reports each change of isImporting. The cleanup reports false, so the block is also lifted if
  // the view goes away in the middle of an import. A new onBlockChange function runs both again.
  useEffect(() => {
    onBlockChange(isImporting);
    return () => onBlockChange(false);
  }, [isImporting, onBlockChange]);

  // Keeps conexion, yet the import button works only in 'ready', so after a failed import the
  // person connects or validates again.
  const fail = (failure: unknown, otherwise: string) => {
    setError(textoDeError(failure, otherwise));
    setEstado('error');
  };
  const ready = (made: Conexion) => {
    setConexion(made);
    setEstado('ready');
  };

  async function conectar() {
    setError(null);
    setConnecting(true);
    try {
      const made = await conectarNotion();
      // Null means that the person left without choosing. That is no failure, so no error is shown
      // and estado stays as it was.
      if (made) ready(made);
    } catch (failure) {
      fail(failure, 'No se pudo iniciar la conexión');
    } finally {
      // Runs after success, failure and leaving alike; otherwise the connect button would stay
      // disabled.
      setConnecting(false);
    }
  }

  async function validar(token: string) {
    setError(null);
    setEstado('validating');
    try {
      const reply = await validateNotionToken(workspaceId, token, getToken());
      // Reached only if the check didn't throw. Where the reply has no name for the bot, “Notion”
      // is shown instead.
      ready({ token, nombre: reply?.bot || 'Notion' });
    } catch (failure) {
      fail(failure, 'Token inválido');
    }
  }

  async function importar() {
    if (!conexion) return;
    setError(null);
    // Clears the numbers of an earlier run. A total of 0 makes the overlay show an open count
    // until the pages are listed.
    setProgreso({ done: 0, total: 0, current: '' });
    setEstado('importing');
    try {
      const asked = { workspaceId, notionToken: conexion.token, getToken };
      // Pages that fail are counted in the result and still end in 'done'; the catch below is for
      // an import that couldn't go through at all, such as one that found no pages.
      setResultado(await importarDeNotion({ ...asked, onProgress: setProgreso }));
      setEstado('done');
    } catch (failure) {
      fail(failure, 'Error en la importación');
    }
  }

  /** Somebody types another token. */
  const empezarDeNuevo = () => {
    setError(null);
    setEstado('idle');
  };
  return {
    estado,
    conexion,
    error,
    isConnecting,
    isImporting,
    progreso,
    resultado,
    conectar,
    validar,
    importar,
    empezarDeNuevo,
  };
}
