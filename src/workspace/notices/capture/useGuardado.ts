import { useEffect, useRef, useState } from 'react';
import type { RowId } from '../../../backend/events';
import { useAuth } from '../../../backend/session';
import { traducir } from '../../../i18n';
import { askBeforeLeaving } from '../../../platform/askBeforeLeaving';
import { oneLine } from '../../../records/oneLine';
import { mostrarError } from '../../../ui/kit';
import { textoDeError } from '../../../ui/textoDeError';
import type { Captura } from './captura';
import { DESTINOS_DE_CAPTURA, type DestinoDeCaptura } from './destinos';
import { GUARDAR } from './guardar';
import { leerTexto, type TextoLeido } from './leerTexto';

export interface Guardada {
  destino: DestinoDeCaptura;
  id: RowId;
  workspaceId: string;
}

export interface Guardando {
  destino: DestinoDeCaptura;
  fase: 'leyendo' | 'guardando';
}

/** The saving of one screenshot. Its dialog goes when another one comes, but the saving goes on. */
export function useGuardado(captura: Captura) {
  const { getToken } = useAuth();
  const [guardando, setGuardando] = useState<Guardando | null>(null);
  const [guardada, setGuardada] = useState<Guardada | null>(null);
  const [error, setError] = useState<string | null>(null);
  const leido = useRef<TextoLeido | null>(null);
  const isShown = useIsShown();

  async function leer(workspaceId: string): Promise<TextoLeido> {
    leido.current ??= await leerTexto(captura, workspaceId, getToken());
    return leido.current ?? { titulo: '', texto: '' };
  }

  async function guardar(destino: DestinoDeCaptura, workspaceId: string, escrito: string) {
    if (guardando) return;
    setError(null);
    const leaveFreely = askBeforeLeaving();
    try {
      const leeTexto = DESTINOS_DE_CAPTURA.some(({ id, leeTexto }) => id === destino && leeTexto);
      if (leeTexto) setGuardando({ destino, fase: 'leyendo' });
      const { titulo: visto, texto } = leeTexto
        ? await leer(workspaceId)
        : { titulo: '', texto: '' };
      setGuardando({ destino, fase: 'guardando' });
      const titulo = oneLine(escrito) || oneLine(visto) || captura.nombre;
      const id = await GUARDAR[destino]({ captura, workspaceId, titulo, texto, token: getToken() });
      setGuardada({ destino, id, workspaceId });
    } catch (failure) {
      console.error('[captura]', failure);
      const message = textoDeError(failure, traducir('No se pudo guardar'));
      if (isShown.current) setError(message);
      else mostrarError(message);
    }
    leaveFreely();
    setGuardando(null);
  }

  return { guardando, guardada, error, guardar };
}

function useIsShown() {
  const isShown = useRef(true);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  return isShown;
}
