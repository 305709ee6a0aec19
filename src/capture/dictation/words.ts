import { type Token, transcribirVentana } from '../../backend/calls/speech';
import { encodeWavPcm16 } from '../audio';
import { classifyFailure, PATIENCE, percentOf, reasonOf } from '../transcript/failures';
import { esVentanaMuda } from '../transcript/silence';
import { detectarVoz } from '../transcript/voiceActivity';

interface Asked {
  workspaceId: string;
  getToken: () => Token;
  signal: AbortSignal;
  /** The server still fetches its model: so much of it is there. */
  onWaiting: (percent: number) => void;
}

/** The words of a few sentences at 16 kHz; none where nobody speaks. */
export async function wordsOf(samples: Float32Array, asked: Asked): Promise<string> {
  if (esVentanaMuda(samples) || !(await detectarVoz(samples)).voz) return '';
  const sound = encodeWavPcm16(samples);
  for (;;) {
    try {
      const { text } = await transcribirVentana(asked.workspaceId, sound, asked.getToken());
      return text.trim();
    } catch (error) {
      asked.signal.throwIfAborted();
      if (classifyFailure(error) !== 'model' || reasonOf(error)) throw error;
      asked.onWaiting(percentOf(error));
      await new Promise((resolve) => setTimeout(resolve, PATIENCE.model.retryMs));
      asked.signal.throwIfAborted();
    }
  }
}
