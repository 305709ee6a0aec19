/*
 * Holds the conversation with the assistant: whether there is one, whether it is busy, and the
 * last thing it said. Both pedir and hacer run through decir, which lets one request run at a time
 * and turns a failure into something said. A plan from pedir changes nothing until it is passed to
 * hacer.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  aplicarPlanDelAsistente,
  hayAsistente,
  planearConAsistente,
  preguntarAlAsistente,
} from '../../backend/calls/assistant';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { PasoDelPlan, PasoHecho } from '../../records/assistant';
import { textoDeError } from '../../ui/textoDeError';

/** What the assistant has to say by now. */
type Dicho =
  | { que: 'plan'; plan: PasoDelPlan[]; workspaceId: string }
  | { que: 'hecho'; pasos: PasoHecho[] }
  | { que: 'respuesta'; texto: string }
  | { que: 'error'; texto: string };

/** Asks the assistant: what it would make is done once the person agrees, and a question answered. */
export function useAsistente(workspaceId: string, puedeEscribir: boolean) {
  const { getToken } = useAuth();
  // Counts as not available while the query is loading or if it fails.
  const { data: disponible = false } = useQuery({
    queryKey: ['assistant-state'],
    queryFn: () => hayAsistente(getToken()),
  });
  const [ocupado, setOcupado] = useState(false);
  const [dicho, setDicho] = useState<Dicho | null>(null);

  // The result replaces what was said before, which stays on show until then. A failure doesn't
  // reach the caller, so pedir and hacer can be called without a catch.
  async function decir(ask: () => Promise<Dicho>): Promise<void> {
    if (ocupado) return;
    setOcupado(true);
    try {
      setDicho(await ask());
    } catch (error) {
      console.warn('[asistente]', error);
      const texto = textoDeError(error, traducir('No se pudo completar. Probá de nuevo.'));
      setDicho({ que: 'error', texto });
    } finally {
      setOcupado(false);
    }
  }

  const pedir = (texto: string) =>
    decir(async () => {
      // Who only reads gets answers alone.
      if (puedeEscribir) {
        // The rename to en is needed: a constant called workspaceId would hide the parameter
        // within its own declaration, and the call would fail.
        const { plan, workspaceId: en } = await planearConAsistente(texto, workspaceId, getToken());
        // Where no plan comes back, the same text goes on below as a question.
        if (plan) return { que: 'plan', plan, workspaceId: en };
      }
      const { respuestas } = await preguntarAlAsistente({ texto }, workspaceId, getToken());
      return { que: 'respuesta', texto: respuestas.join('\n\n') };
    });

  const hacer = (plan: PasoDelPlan[], en: string, onHecho: () => void) =>
    decir(async () => {
      // If this throws, onHecho isn't called and the text in the field is kept. Steps that failed
      // singly come back within respuestas instead.
      const { respuestas } = await aplicarPlanDelAsistente(plan, en, getToken());
      onHecho();
      return { que: 'hecho', pasos: respuestas };
    });

  return { disponible, ocupado, dicho, pedir, hacer, olvidar: () => setDicho(null) };
}

export type Asistente = ReturnType<typeof useAsistente>;
