import { Mic } from 'lucide-react';
import type { ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { descartarOfertaDeVoz } from '../../capture/voice/voiceOffer';
import { traducir } from '../../i18n';
import { PildoraDeEstado } from '../../ui/kit';
import { LAYERS } from '../../ui/layers';
import type { EstadoDeGrabacion, Seccion, TrabajoRapido } from '../types';
import { GrabadorMinimizado } from './GrabadorMinimizado';
import { PildorasDeTrabajos } from './jobs/PildorasDeTrabajos';
import type { Trabajos } from './jobs/useTrabajos';
import styles from './PilaDeEsquina.module.css';
import { usePublishedHeight } from './usePublishedHeight';

interface PilaDeEsquinaProps {
  setActiveTab: (seccion: Seccion) => void;
  wsRec: EstadoDeGrabacion;
  onExpandirGrabador: () => void;
  /** The offer to enrol the person's voice is shown. */
  ofertaMiVoz: boolean;
  onRetirarOferta: () => void;
  onAbrirMiVoz: () => void;
  quickJob: TrabajoRapido | null;
  onCerrarQuickJob: () => void;
  trabajos: Trabajos;
  /** Notices of sections, which stand above the others. */
  children?: ReactNode;
}

/** The column of notices in the corner. Sections also put theirs into it, by its id. */
export function PilaDeEsquina({
  setActiveTab,
  wsRec,
  onExpandirGrabador,
  ofertaMiVoz,
  onRetirarOferta,
  onAbrirMiVoz,
  quickJob,
  onCerrarQuickJob,
  trabajos,
  children,
}: PilaDeEsquinaProps) {
  const stack = usePublishedHeight();
  return createPortal(
    <div
      ref={stack}
      id="qv-corner-stack"
      className={styles.stack}
      style={{ zIndex: LAYERS.cornerStack }}
    >
      {children}
      {wsRec.active && wsRec.minimized && (
        <GrabadorMinimizado
          isRecording={wsRec.recording}
          aviso={wsRec.aviso}
          onExpand={onExpandirGrabador}
        />
      )}
      {ofertaMiVoz && (
        <PildoraDeEstado
          status="done"
          icon={<Mic size={16} color="var(--blue)" aria-hidden="true" />}
          label={traducir('Registrá tu voz y el recap analiza tu parte')}
          title={traducir(
            'Con tu voz registrada, los próximos recaps marcan lo que decís vos, te dejan a tu nombre lo que te comprometés y suman la pestaña «Vos»: cómo te fue y en qué mejorar.',
          )}
          actionLabel={traducir('Ver cómo')}
          onNavigate={() => {
            onRetirarOferta();
            onAbrirMiVoz();
          }}
          onDismiss={() => {
            descartarOfertaDeVoz();
            onRetirarOferta();
          }}
        />
      )}
      <PildorasDeTrabajos
        trabajos={trabajos}
        quickJob={quickJob}
        onCerrarQuickJob={onCerrarQuickJob}
        setActiveTab={setActiveTab}
      />
    </div>,
    document.body,
  );
}
