import { useEffect } from 'react';
import { trackFeature } from '../../backend/analytics';
import { fijarItemAbierto } from '../../backend/openItem';
import { isBetaTester, useAccountFlags, useAuth } from '../../backend/session';
import { afterWhatComesFirst } from '../../platform/firstScreen';
import { readText, writeText } from '../../platform/storage';
import { keepFocusGoing } from '../../ui/focusOnwards';
import { fetchSoon } from '../../ui/lazyWithReload';
import { leaveFieldWithPage } from '../../ui/leaveField';
import type { Lugar } from '../navigation/place';
import { SECCIONES_HABITUALES } from '../sections';
import { useRutinaDiaria, useSincronizarCalendarios } from '../timers';
import type { Seccion } from '../types';
import { cargarGrabador } from './AnfitrionDelGrabador';
import { useAperturas } from './useAperturas';
import { useAtajos } from './useAtajos';
import { useCambiosPendientes } from './useCambiosPendientes';
import { useGrabacionesPendientes } from './useGrabacionesPendientes';
import { useIntenciones } from './useIntenciones';
import { useOfertaDeTour } from './useOfertas';
import { useOrdenDeFechas } from './useOrdenDeFechas';
import { useOtroWorkspace } from './useOtroWorkspace';
import type { Pantalla } from './usePantalla';
import { usePerfil } from './usePerfil';
import { useTextosPendientes } from './useTextosPendientes';
import { useVinculoDeChat } from './useVinculoDeChat';

/** What goes on for as long as the screen is there, and shows nowhere by itself. */
export function useServicios(pantalla: Pantalla, cerrarMenus: () => void): void {
  const { workspace, workspaceId, lugar, abrir, dialogos } = pantalla;
  const { token } = useAuth();

  useAperturas({ abrir, dialogos, workspaceId });
  useVinculoDeChat(dialogos);
  useIntenciones(pantalla);
  useOtroWorkspace();
  useAtajos({
    irASeccion(seccion) {
      dialogos.cerrarTodos();
      abrir.seccion(seccion);
    },
    alternarPaleta: () =>
      dialogos.abiertos.paleta ? dialogos.cerrar('paleta') : dialogos.mostrar('paleta', true),
    alEscape: cerrarMenus,
  });
  usePerfil();
  useOrdenDeFechas(workspace);
  useCambiosPendientes(workspaceId);
  useTextosPendientes();
  useGrabacionesPendientes();
  useOfertaDeTour(workspaceId);
  useEffect(() => keepFocusGoing(), []);
  useEffect(() => leaveFieldWithPage(), []);
  useMedicion(lugar);
  useSeccionesHabituales();
  useSincronizarCalendarios({
    selectedWorkspaceId: workspaceId,
    token,
    icalToken: workspace?.settings.ical_token,
  });
  useRutinaDiaria({
    selectedWorkspaceId: workspaceId,
    role: workspace?.role,
    token,
    activeTab: lugar.seccion,
  });
}

/** The section that is opened first comes first. */
const AFTER_START_MS = 2_500;

function useSeccionesHabituales(): void {
  useEffect(() => {
    const timer = setTimeout(async () => {
      await afterWhatComesFirst();
      SECCIONES_HABITUALES.forEach(fetchSoon);
      // A meeting doesn't wait: the recorder opens also where the server is away just then.
      fetchSoon(cargarGrabador);
    }, AFTER_START_MS);
    return () => clearTimeout(timer);
  }, []);
}

const VE_INICIO_KEY = 'qv_ve_inicio';

/** Where a server has early users, they alone have workstreams. */
export function useVeWorkstreams({ lugar, abrir }: Pantalla): boolean {
  const { user } = useAuth();
  const account = useAccountFlags();
  const told = account.ve_inicio || isBetaTester(account, user);
  // As it was last time, until the server has told: the other sections stay where they are.
  const ve = account.resolved ? told : told || readText(VE_INICIO_KEY) === '1';
  useEffect(() => {
    if (account.resolved) writeText(VE_INICIO_KEY, told ? '1' : '0');
  }, [account.resolved, told]);
  const isLost = lugar.seccion === 'workstreams' && account.resolved && !ve;
  useEffect(() => {
    if (isLost) abrir.seccion('dailynotes');
  }, [isLost, abrir]);
  return ve;
}

const TIPO_DE_SECCION: Partial<Record<Seccion, string>> = {
  dailynotes: 'dailynote',
  tasks: 'tasks',
  calendar: 'calendar',
  transcriber: 'recap',
  canvas: 'canvas',
  files: 'files',
};

function useMedicion({ seccion, pulseSubtab }: Lugar): void {
  useEffect(() => {
    trackFeature(seccion, seccion === 'status' ? { sub: pulseSubtab } : {});
    // Docs tells by itself what its open tab holds.
    if (seccion === 'docs') return;
    const ofStatus = pulseSubtab === 'momentum' ? 'report' : 'atlas';
    const type = seccion === 'status' ? ofStatus : TIPO_DE_SECCION[seccion];
    fijarItemAbierto(type ? { type } : null);
  }, [seccion, pulseSubtab]);
}
