import { useState } from 'react';
import type { DiagnosticContext } from '../../backend/diagnostics';
import { useFlags } from '../../backend/flags';
import { useAuth } from '../../backend/session';
import { useUnsentForm } from '../../backend/typedText';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { textoDeError } from '../../ui/textoDeError';
import { useTheme } from '../../ui/theme';
import type { Adjunto } from './adjuntos';
import {
  type Diagnostico,
  diagnosticar,
  enviarReporte,
  type Formulario,
  payloadDe,
  type Recibo,
  SIN_LLENAR,
} from './reporte';

/** One report, from the first word to what became of it. */
export function useReporte() {
  const { getToken } = useAuth();
  const { selectedWorkspaceId: workspaceId } = useWorkspace();
  const contexto = useContexto();

  const { form: formulario, change: cambiar, forget } = useUnsentForm('reporte', EN_BLANCO);
  const [adjuntos, setAdjuntos] = useState<readonly Adjunto[]>([]);
  const [conDiagnostico, setConDiagnostico] = useState(true);
  /** What the person was shown, which is then what is sent. */
  const [mostrado, setMostrado] = useState<Promise<Diagnostico> | null>(null);
  const [enviando, setEnviando] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [recibo, setRecibo] = useState<Recibo | null>(null);
  const sePuedeEnviar = formulario.title.trim() !== '' && !enviando;
  const { title, description, steps, expected, actual } = formulario;
  const hayAlgo =
    adjuntos.length > 0 || [title, description, steps, expected, actual].join('').trim() !== '';

  async function enviar() {
    if (!sePuedeEnviar) return;
    setEnviando(true);
    setError(null);
    try {
      const diagnostico = conDiagnostico ? await (mostrado ?? diagnosticar(contexto)) : null;
      const payload = payloadDe(formulario, { workspaceId, diagnostico, adjuntos });
      setRecibo(await enviarReporte(payload, getToken()));
      // The next one is of the same kind.
      cambiar(SIN_LLENAR);
    } catch (failure) {
      console.error('[reporte] enviar:', failure);
      setError(textoDeError(failure, traducir('No se pudo enviar el reporte.')));
    }
    setEnviando(false);
  }

  return {
    formulario,
    cambiar,
    olvidar: forget,
    adjuntos,
    setAdjuntos,
    conDiagnostico,
    setConDiagnostico,
    mostrado,
    mostrarDiagnostico: () => setMostrado(mostrado ?? diagnosticar(contexto)),
    enviando,
    sePuedeEnviar,
    /** It would be lost. */
    sinEnviar: hayAlgo && !recibo,
    enviar,
    error,
    recibo,
    empezarOtro() {
      setAdjuntos([]);
      setMostrado(null);
      setError(null);
      setRecibo(null);
    },
  };
}

const EN_BLANCO: Formulario = { kind: 'bug', ...SIN_LLENAR };

export type Reporte = ReturnType<typeof useReporte>;

function useContexto(): DiagnosticContext {
  const { user } = useAuth();
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  const { themeMode } = useTheme();
  return {
    user,
    workspace: userWorkspaces.find(({ id }) => id === selectedWorkspaceId),
    flags: useFlags(),
    theme: themeMode,
    language: navigator.languages[0],
  };
}
