import { analyzeScreenshot, type CapturaParaAnalizar } from '../../backend/calls/recaps';
import { transcriptPlainText } from '../../items/transcript';
import { messageOf } from '../../platform/messageOf';
import { minutoYSegundo } from '../../records/durations';
import { crearDecisorDePantalla } from './decider';
import { componerCapturas, firmaDePantalla } from './pictures';
import { saveShot } from './shotCache';
import type { ScreenSignature } from './signature';

export const TICK_MS = 10_000;
const TICKS_FOR_A_DECISION = 4;
const MOST_HELD = 3;
const TRANSCRIPT_TAIL = 500;

/** What was on the screen at a moment of the recording. */
export interface ScreenDescription {
  time: string;
  text: string;
  /** As a data address. */
  shot: string;
}

interface HeldShot {
  base64: string;
  firma: ScreenSignature | null;
}

interface ScreenWatchOptions {
  /** Null as long as there is no recap to describe it for. */
  recapId(): number | null;
  takeShot(): Promise<string | null>;
  source(): CapturaParaAnalizar['source'];
  transcript(): string;
  /** Seconds since the recording started. */
  seconds(): number;
  onDescription(description: ScreenDescription, second: number): void;
}

/** Looks at the screen of a meeting, and has it described whenever it shows something new. */
export function createScreenWatch(options: ScreenWatchOptions) {
  const decider = crearDecisorDePantalla();
  let held: HeldShot[] = [];
  let ticks = 0;
  let isAnalysing = false;
  let previous = '';

  async function analyse(recapId: number): Promise<void> {
    const shots = held;
    const firmas = shots.map(({ firma }) => firma);
    const decision = decider.decidir(firmas);
    if (!decision.analizar) {
      held = [];
      console.info('[pantalla] no se analiza:', decision.motivo, decision);
      return;
    }
    const image = await componerCapturas(shots.map(({ base64 }) => base64));
    if (!image) return;
    held = [];
    const second = Math.round(options.seconds());
    void saveShot(recapId, second, image);
    const text = await analyzeScreenshot(recapId, {
      image,
      second,
      previous,
      source: options.source() ?? null,
      transcript: transcriptPlainText(options.transcript()).slice(-TRANSCRIPT_TAIL),
    });
    if (!text) return;
    decider.analizada(firmas);
    previous = text;
    // Another meeting may be under way by now.
    if (options.recapId() !== recapId) return;
    const shot = `data:image/jpeg;base64,${image}`;
    options.onDescription({ time: minutoYSegundo(second), text, shot }, second);
  }

  return {
    async screenTick(): Promise<void> {
      const recapId = options.recapId();
      if (recapId === null) return;
      const base64 = await options.takeShot().catch(() => null);
      if (base64) {
        const firma = await firmaDePantalla(base64);
        decider.tomar(firma);
        held = [...held, { base64, firma }].slice(-MOST_HELD);
      }
      ticks += 1;
      if (ticks < TICKS_FOR_A_DECISION) return;
      ticks = 0;
      if (isAnalysing || held.length === 0) return;
      isAnalysing = true;
      try {
        await analyse(recapId);
      } catch (error) {
        console.warn('[QV] Screenshot analysis error:', messageOf(error));
      } finally {
        isAnalysing = false;
      }
    },
    /** Nobody looks any more. */
    forget(): void {
      held = [];
      ticks = 0;
    },
  };
}
