import { Suspense, useEffect, useState } from 'react';
import { OnboardingTour } from '../../account/onboarding/tour/OnboardingTour';
import { useMayIn } from '../../backend/workspace';
import { desktopBridge } from '../../platform/desktopBridge';
import { afterWhatComesFirst } from '../../platform/firstScreen';
import { InvitacionesPendientes, NotificacionesEnVivo } from '../../sharing';
import { ErrorBoundary } from '../../ui/ErrorBoundary';
import { AvisoParaDeshacer, PilaDeAvisos } from '../../ui/kit';
import { lazyExport } from '../../ui/lazyWithReload';
import { useTheme } from '../../ui/theme';
import { leerEnlaceCompartido } from '../navigation/sharedLink';
import {
  BarraDeActualizacion,
  GuardarCaptura,
  OfertaDeAppDeEscritorio,
  PilaDeEsquina,
} from '../notices';
import { useOfertaDeVoz } from './useOfertas';
import type { Pantalla } from './usePantalla';

/** Nobody waits for them, and by then the list that they look at has been read. */
const Nudges = lazyExport('Nudges', async () => {
  await afterWhatComesFirst();
  return import('../../account/onboarding/nudges/Nudges');
});

/** What floats over the sections and tells how things are going. */
export function Avisos({ pantalla }: { pantalla: Pantalla }) {
  const { workspaceId, lugar, abrir, dialogos, grabador, creacion, lineas, trabajos } = pantalla;
  const mayWrite = useMayIn(workspaceId, 'write');
  const voz = useOfertaDeVoz();
  const [enlace, setEnlace] = useState<string | null>(null);
  const { mostrar } = dialogos;
  const { navegacion } = useTheme();
  useEffect(() => leerEnlaceCompartido(() => mostrar('compartidos', true), setEnlace), [mostrar]);
  return (
    <>
      <ErrorBoundary fallback={null}>
        <PilaDeEsquina
          setActiveTab={abrir.seccion}
          wsRec={grabador.wsRec}
          onExpandirGrabador={grabador.agrandar}
          ofertaMiVoz={voz.ofrecida}
          onRetirarOferta={voz.retirar}
          onAbrirMiVoz={() => mostrar('miVoz', true)}
          quickJob={creacion.quickJob}
          onCerrarQuickJob={creacion.cerrarTrabajo}
          trabajos={trabajos}
        >
          <ErrorBoundary fallback={null}>
            <Suspense>
              <Nudges
                workspaceId={workspaceId}
                activeTab={lugar.seccion}
                onNavigate={abrir.seccion}
              />
            </Suspense>
          </ErrorBoundary>
          {/* In the layout with the rail the top bar tells of them. */}
          {navegacion === 'arriba' && <InvitacionesPendientes />}
          <ErrorBoundary fallback={null}>
            <OnboardingTour
              workspaceId={workspaceId}
              activeTab={lugar.seccion}
              activeSub={lugar.pulseSubtab}
              onNavigate={(seccion, sub) => {
                abrir.seccion(seccion);
                if (sub) pantalla.setPulseSubtab(sub);
              }}
              onAppendDailyLine={
                mayWrite
                  ? (texto) => {
                      lineas.anotar(texto);
                      abrir.seccion('dailynotes');
                    }
                  : undefined
              }
            />
          </ErrorBoundary>
        </PilaDeEsquina>
      </ErrorBoundary>
      <ErrorBoundary fallback={null}>
        <NotificacionesEnVivo />
      </ErrorBoundary>
      <AvisoParaDeshacer />
      <PilaDeAvisos />
      <BarraDeActualizacion />
      {desktopBridge() && <GuardarCaptura />}
      {enlace && (
        <OfertaDeAppDeEscritorio desktopDeepLink={enlace} setDesktopDeepLink={setEnlace} />
      )}
    </>
  );
}
