import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { askHost } from '../../platform/desktopBridge';
import { fotoDelVideo } from '../screen/pictures';
import { createScreenWatch, type ScreenDescription, TICK_MS } from '../screen/watch';
import type { Recording } from '../session/recording';
import { marcaDePantalla } from '../transcript/lines';
import type { Fuentes } from './useFuentes';

interface ComprensionOptions {
  recording: Recording;
  isRecording: boolean;
  isOn: boolean;
  fuentes: Fuentes;
}

/** Has what the screen shows during a recording described, and marks it in the transcript. */
export function useComprension({ recording, isRecording, isOn, fuentes }: ComprensionOptions) {
  const [screenDescriptions, setDescriptions] = useState<ScreenDescription[]>([]);
  const latest = useRef(fuentes);
  useLayoutEffect(() => {
    latest.current = fuentes;
  });
  const [watch] = useState(() =>
    createScreenWatch({
      recapId: () => recording.state.meetingId,
      transcript: () => recording.state.transcript,
      seconds: recording.seconds,
      source() {
        const { puedeElegirFuente, fuenteElegida } = latest.current;
        return puedeElegirFuente ? (fuenteElegida ?? { tipo: 'pantalla' }) : null;
      },
      takeShot: async () =>
        (await latest.current.tomarCaptura()) ?? fotoDelVideo(recording.state.screen?.video),
      onDescription(description, second) {
        setDescriptions((before) => [...before, description]);
        recording.appendTranscriptLine(marcaDePantalla(second), second);
        void askHost((host) => host.bubble?.notifyBubbleScreenshot?.());
      },
    }),
  );

  useEffect(() => {
    if (isRecording) setDescriptions([]);
  }, [isRecording]);
  useEffect(() => {
    if (!isRecording || !isOn) return;
    const timer = setInterval(() => void watch.screenTick(), TICK_MS);
    return () => {
      clearInterval(timer);
      watch.forget();
    };
  }, [isRecording, isOn, watch]);
  return screenDescriptions;
}
