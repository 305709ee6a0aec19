/** Of the loudest sound that was heard lately. */
const QUIET = 0.2;
/** A quarter of a second later, the loudest one counts so much. */
const FADING = 0.98;
/** A muted microphone, or a room without anybody. */
const SILENCE = 0.005;

/** Tells from the peak of one quarter of a second after the other when nobody speaks. */
export function createPauseFinder(): (peak: number) => boolean {
  let loudest = 0;
  return (peak) => {
    loudest = Math.max(peak, loudest * FADING);
    return peak < Math.max(SILENCE, loudest * QUIET);
  };
}
