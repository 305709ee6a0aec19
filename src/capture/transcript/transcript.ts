import { oneLine } from '../../records/oneLine';
import type { TimedText } from '../../records/speech';
import type { VoiceMark } from '../../records/voice';
import type { OwnSpan } from '../speakers/ownSpeaker';
import { armarTranscripcion, renglonesPropios, type TranscriptLine } from './lines';

interface RawText {
  texto: string;
  desde: number;
  segmentos?: readonly TimedText[] | undefined;
  voces?: readonly VoiceMark[] | null | undefined;
}

/** Which of the marks of a whole meeting are the user's own, by their `t`. */
export type Calibration = (marks: VoiceMark[]) => Map<number, boolean | null> | null;

/** What one recording has heard so far. `publish` gets the text whenever it changes. */
export function createTranscript(publish: (text: string) => void) {
  let raw: RawText[] = [];
  let lines: TranscriptLine[] = [];
  let text = '';

  /** Windows arrive in their order, what belongs to an earlier second may come later. */
  function show(changed: TranscriptLine[]): string {
    lines = changed.sort((a, b) => a.t - b.t);
    text = armarTranscripcion(lines);
    publish(text);
    return text;
  }

  return {
    get text() {
      return text;
    },

    /** When the user spoke and when others did, as far as that can be told. */
    get voices(): OwnSpan[] {
      return raw.flatMap(({ desde, segmentos = [], voces }) =>
        segmentos.flatMap(({ start, end }) => {
          const yo = voces?.find(({ t }) => t === desde + start)?.yo;
          return typeof yo === 'boolean' ? { start: desde + start, end: desde + end, yo } : [];
        }),
      );
    },

    /** Answers the whole transcript, or nothing where the text says nothing. */
    appendTranscriptLine(
      given: string,
      desde: number,
      segmentos?: readonly TimedText[],
      voces?: readonly VoiceMark[] | null,
    ): string {
      const texto = oneLine(given);
      if (!texto) return '';
      const added = { texto, desde, segmentos, voces };
      raw.push(added);
      return show([...lines, ...linesOf(added)]);
    },

    /** The own voice is told apart better once all voices of the meeting are known. */
    relabelOwnVoice(calibrate: Calibration): void {
      try {
        const marks = raw.flatMap(({ voces }) => voces?.filter(({ v }) => v) ?? []);
        const known = calibrate(marks);
        if (!known) return;
        const own = () => lines.filter(({ yo }) => yo).length;
        const before = own();
        // What the whole meeting leaves open is open, whatever the window alone seemed to say.
        const calibrated = ({ voces, ...rest }: RawText): RawText => ({
          ...rest,
          voces: voces?.map((mark) => {
            const yo = known.get(mark.t);
            return yo === undefined ? mark : { ...mark, yo };
          }),
        });
        raw = raw.map(calibrated);
        show(raw.flatMap(linesOf));
        console.info(`[rec] renglones propios: ${before} → ${own()}`);
      } catch (error) {
        console.warn('[rec] no se pudo volver a marcar la voz propia:', error);
      }
    },
  };
}

export type Transcript = ReturnType<typeof createTranscript>;

function linesOf({ texto, desde, segmentos, voces }: RawText): TranscriptLine[] {
  if (segmentos && voces?.some(({ yo }) => yo)) {
    const split = renglonesPropios(segmentos, { desde, voces });
    if (split.length > 0) return split;
  }
  return [{ t: desde, texto }];
}
