import { messageOf } from '../../platform/messageOf';
import type { TimedText } from '../../records/speech';
import { productoPunto, type VoiceMark } from '../../records/voice';
import { embedVoice } from './embedding';
import { usableVectors } from './fingerprint';
import { mejorParecido, promedio, type Vector } from './vectors';

const RATE = 16_000;
const LONGEST_S = 6;
const PROPIA = 0.5;
const AJENA = 0.3;

/** Whether a voice is the user's own. Null where that can't be told. */
export function classifyOwnVoice(likeness: number | null | undefined): boolean | null {
  if (typeof likeness !== 'number' || Number.isNaN(likeness)) return null;
  if (likeness >= PROPIA) return true;
  return likeness < AJENA ? false : null;
}

/** Listens to each piece of a window at 16 kHz. Null where the window can't be marked. */
export async function markOwnVoice(
  samples: Float32Array,
  segments: readonly TimedText[],
  { desde = 0 }: { desde?: number } = {},
): Promise<VoiceMark[] | null> {
  const own = usableVectors();
  if (own.length === 0 || samples.length === 0 || segments.length === 0) return null;
  const marks: VoiceMark[] = [];
  try {
    for (const { start = 0, end = start, text } of segments) {
      if (!text.trim()) continue;
      const t = desde + start;
      const from = Math.max(0, Math.floor(start * RATE));
      const piece = samples.subarray(from, Math.floor(Math.min(end, start + LONGEST_S) * RATE));
      if (piece.length < RATE) {
        marks.push({ t, yo: null });
        continue;
      }
      const v = await embedVoice(piece);
      const likeness = mejorParecido(v, own);
      marks.push({ t, yo: classifyOwnVoice(likeness), parecido: round(likeness), v });
    }
    return marks;
  } catch (error) {
    console.warn('[huella] no se pudo medir la ventana, sale sin marcar:', messageOf(error));
    return null;
  }
}

const round = (value: number) => Math.round(value * 1000) / 1000;

const OWN_VOICE_CALIBRATION = {
  piso: 0.25,
  semillas: 3,
  coherencia: 0.6,
  pisoOtro: 0.15,
  parecidoMinimo: 0.3,
  ventaja: 0.08,
  candidatas: 12,
  pasadas: 2,
} as const;

type Heard = VoiceMark & { v: number[]; parecido: number };

/**
 * A meeting has its own microphone and room: what the user sounds like in it tells them apart better than
 * the sentences they once read. Null where the meeting doesn't say clearly enough who they are.
 */
export function calibrateOwnVoice(marks: readonly VoiceMark[]): Map<number, boolean | null> | null {
  const { pisoOtro, coherencia, parecidoMinimo, ventaja, semillas, pasadas } =
    OWN_VOICE_CALIBRATION;
  const own = usableVectors();
  const heard = marks.filter(
    (mark): mark is Heard => Boolean(mark.v) && typeof mark.parecido === 'number',
  );
  if (own.length === 0 || heard.length < semillas) return null;

  let group = seedsOf(heard);
  let centre = promedio(group.map(({ v }) => v));
  if (!centre || group.length < semillas) return null;
  const likeness = group.reduce((sum, { v }) => sum + productoPunto(v, centre ?? []), 0);
  if (likeness / group.length < coherencia) return null;

  for (let pass = 0; pass < pasadas; pass++) {
    const around: Vector = centre;
    const members = heard.filter(
      ({ v, parecido }) => productoPunto(v, around) >= PROPIA && parecido >= pisoOtro,
    );
    if (members.length < semillas) break;
    group = members;
    centre = promedio(members.map(({ v }) => v)) ?? centre;
  }

  const others = promedio(heard.filter((mark) => !group.includes(mark)).map(({ v }) => v));
  const ofGroup = mejorParecido(centre, own);
  const ofOthers = others ? mejorParecido(others, own) : -1;
  if (ofGroup < parecidoMinimo || ofGroup - ofOthers < ventaja) return null;
  const found: Vector = centre;
  return new Map(
    heard.map(({ t, v, parecido }) => {
      const yo = classifyOwnVoice(productoPunto(v, found));
      return [t, yo && parecido < pisoOtro ? null : yo];
    }),
  );
}

/** Pieces that are surely the user's, or else those that resemble them and each other. */
function seedsOf(heard: readonly Heard[]): Heard[] {
  const { piso, semillas, coherencia, candidatas } = OWN_VOICE_CALIBRATION;
  const sure = heard.filter(({ parecido }) => parecido >= PROPIA);
  if (sure.length >= semillas) return sure;
  const seeds: Heard[] = [];
  const candidates = heard
    .filter(({ parecido }) => parecido >= piso)
    .sort((a, b) => b.parecido - a.parecido);
  for (const candidate of candidates.slice(0, candidatas)) {
    const centre = promedio(seeds.map(({ v }) => v));
    if (!centre || productoPunto(candidate.v, centre) >= coherencia) seeds.push(candidate);
  }
  return seeds;
}
