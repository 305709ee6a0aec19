import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ENTITIES, useRows } from '../../backend/lists';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { useWorkspace } from '../../backend/workspace';
import { useCrearEntidad } from '../../entities/picker/useCrearEntidad';
import { traducir } from '../../i18n';
import { puede } from '../../records/roles';
import { DialogoDeConfirmacion } from '../../ui/kit';
import { nombreDeReunionPorDefecto } from '../session/defaultName';
import { SOLO_LECTURA } from '../session/recording';
import { type AudioSource, hostAudio } from '../session/sources';
import styles from './GrabadorDeReunion.module.css';
import { BarraLateralDelGrabador } from './panels/BarraLateralDelGrabador';
import { PanelDeGrabacion } from './panels/PanelDeGrabacion';
import { PestanasDelGrabador } from './panels/PestanasDelGrabador';
import { SeccionAudio } from './panels/SeccionAudio';
import { SeccionResumen } from './panels/SeccionResumen';
import type { GrabadorDeReunionProps } from './types';
import { useAlarma } from './useAlarma';
import { useAvisosSinVoz } from './useAvisosSinVoz';
import { useBurbuja } from './useBurbuja';
import { useChatPegado } from './useChatPegado';
import { useComprension } from './useComprension';
import { useEspejo } from './useEspejo';
import { useFuentes } from './useFuentes';
import { useGrabacion } from './useGrabacion';
import { useNotas } from './useNotas';
import { useNotasPrevias } from './useNotasPrevias';
import { useResumen } from './useResumen';
import { useSinHuella } from './useSinHuella';

const SIN_CONEXION = traducir(
  'Sin conexión — la grabación continúa, y las palabras llegan cuando vuelva.',
);

/** Records a meeting, and turns it into a recap while people talk. */
export function GrabadorDeReunion({ evento, parentDocumentId, ...host }: GrabadorDeReunionProps) {
  const { selectedWorkspaceId: workspaceId, userWorkspaces, loadUserWorkspaces } = useWorkspace();
  const workspace = userWorkspaces.find(({ id }) => id === workspaceId);
  const { rows: knowledgeEntities } = useRows(ENTITIES, workspaceId);
  const agregarEntidad = useCrearEntidad(workspaceId);
  const [title, setTitle] = useState(evento?.title ?? '');
  const [source, setSource] = useState<AudioSource>(() => (hostAudio() ? 'system' : 'mic'));
  const [translateTo, setTranslateTo] = useState('');
  const [screenComprehension, setScreenComprehension] = useState(false);
  const [isMicMuted, setMicMuted] = useState(false);
  const resumen = useResumen();
  const { userNotes, setUserNotes, recibirNotas, ...notas } = useNotas();

  const settings = {
    canWrite: !workspace || puede(workspace.role, 'write'),
    workspaceId,
    title,
    source,
    translateTo,
    screenComprehension,
    isMicMuted,
    parentDocumentId: parentDocumentId ? Number(parentDocumentId) : null,
    eventId: evento?.id ?? null,
    notes: userNotes,
    summary: { style: resumen.summaryTemplate, length: resumen.summaryLength },
  };
  const [saving, setSaving] = useState(false);
  const { recording, fase, ...live } = useGrabacion(settings, {
    onMeetingCreated: host.onMeetingCreated,
    onRecordingChange(isRecording) {
      if (!isRecording) setMicMuted(false);
      host.onRecordingChange(isRecording);
    },
    async onSave(saved) {
      setSaving(true);
      await host.onSave(saved);
      setSaving(false);
    },
    onAtencion: host.onAtencion,
    onShutOut: () => loadUserWorkspaces({ silencioso: true }),
  });
  useNotasPrevias({ workspaceId, fase, notes: userNotes, recibirNotas });
  const chat = useChatPegado({
    settings,
    say: recording.say,
    onMeetingCreated: host.onMeetingCreated,
    // Whoever has begun to record meanwhile goes on.
    onSave: (saved) => (recording.state.fase === 'idle' ? host.onSave(saved) : undefined),
  });

  const isRecording = fase === 'recording';
  const aviso =
    live.alarm ??
    live.message ??
    (live.isOffline ? SIN_CONEXION : null) ??
    (settings.canWrite ? null : SOLO_LECTURA);
  useAlarma(live.alarm);
  const avisar = useEffectEvent((text: string | null) => host.onAviso?.(text));
  useEffect(() => avisar(isRecording ? aviso : null), [isRecording, aviso]);
  const miniaturaRef = useRef<HTMLDivElement>(null);
  const fuentes = useFuentes({ isRecording, isOn: screenComprehension, miniaturaRef });
  const screenDescriptions = useComprension({
    recording,
    isRecording,
    fuentes,
    isOn: screenComprehension,
  });
  useEspejo({
    isRecording,
    title,
    workspaceId,
    transcript: live.transcript,
    notes: userNotes,
    muted: isMicMuted,
    setMuted: setMicMuted,
    setNotes: recibirNotas,
  });
  useBurbuja({
    isRecording,
    source,
    muted: isMicMuted,
    screenComprehension,
    sourceName: fuentes.fuenteElegida?.nombre ?? null,
    notes: userNotes,
    recibirNotas,
    entities: knowledgeEntities,
  });
  useAvisosSinVoz({ recording, isRecording, workspaceId, title });

  const sinHuella = useSinHuella();

  const startRecording = () => {
    if (!title.trim()) setTitle(nombreDeReunionPorDefecto());
    void recording.startRecording();
  };
  const [asksAgain, setAsksAgain] = useState(false);
  const stopRecording = () => void recording.stopRecording();
  const toggleMicMute = () => setMicMuted((isMuted) => !isMuted);
  const alternarScreenComprension = () => setScreenComprehension((isOn) => !isOn);
  useWindowEvents({
    'qv-stop-recording': stopRecording,
    'qv-toggle-mic-mute': toggleMicMute,
    'qv-toggle-screen-comp': alternarScreenComprension,
  });

  const hasStarted = useRef(false);
  const startOnce = useEffectEvent(() => {
    if (!host.autoStart || hasStarted.current) return;
    hasStarted.current = true;
    startRecording();
  });
  useEffect(() => startOnce(), []);

  return (
    <div className={styles.recorder}>
      <DialogoDeConfirmacion
        isOpen={asksAgain}
        tone="warning"
        title={traducir('¿Grabar de nuevo?')}
        message={traducir('La transcripción que está acá no se pudo guardar, y se pierde.')}
        confirmLabel={traducir('Grabar')}
        onConfirm={() => {
          setAsksAgain(false);
          startRecording();
        }}
        onCancel={() => setAsksAgain(false)}
      />
      <div className={styles.columns}>
        <BarraLateralDelGrabador
          title={title}
          setTitle={setTitle}
          recording={isRecording}
          error={aviso}
          sinHuella={sinHuella}
          onClose={host.onClose}
          consola={
            <PanelDeGrabacion
              fase={fase}
              toggleMicMute={toggleMicMute}
              micMuted={isMicMuted}
              canWrite={settings.canWrite}
              // Whoever presses twice to begin doesn't want to end it.
              stopRecording={() => recording.seconds() >= 1 && stopRecording()}
              startRecording={live.isUnsaved ? () => setAsksAgain(true) : startRecording}
              partialTranscribing={live.partialTranscribing}
              savedMeetingId={live.savedMeetingId}
              duration={live.duration}
              analysers={live.analysers}
              chatBusy={chat.chatBusy}
              pasteChatFromClipboard={chat.pasteChatFromClipboard}
            />
          }
          seccionAudio={
            <SeccionAudio
              recording={fase !== 'idle'}
              audioSource={source}
              translateTo={translateTo}
              elegirAudio={(next) => {
                if (fase !== 'idle') return;
                setSource(next);
                if (next !== 'system') setScreenComprehension(false);
              }}
              elegirIdioma={setTranslateTo}
              screenComprehension={screenComprehension}
              alternarScreenComprension={alternarScreenComprension}
              fuentes={fuentes}
              miniaturaRef={miniaturaRef}
              pantallaEnVivo={live.screen?.stream ?? null}
            />
          }
          seccionResumen={<SeccionResumen {...resumen} />}
        />
        <PestanasDelGrabador
          fase={fase}
          saving={saving}
          userNotes={userNotes}
          chat={chat}
          knowledgeEntities={knowledgeEntities}
          agregarEntidad={agregarEntidad}
          screenDescriptions={screenDescriptions}
          transcript={live.transcript}
          selectedWorkspaceId={workspaceId}
          alCambiarNotas={setUserNotes}
          cambiarNotas={notas.cambiarNotas}
          editorDeNotas={notas.editor}
        />
      </div>
    </div>
  );
}
