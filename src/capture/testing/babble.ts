/** Samples a second. */
export const RATE = 48_000;
const SYLLABLES = 4;
/** The tones that make a vowel, of an "a", an "i", an "o" and an "e". */
const VOWELS = [
  [700, 1200, 2500],
  [300, 2300, 3000],
  [400, 800, 2400],
  [500, 1800, 2500],
];

/** Something like speech: a voice that sings vowels, with a pause after every sixth. */
export function babble(seconds: number): Float32Array {
  const sound = new Float32Array(seconds * RATE);
  const ringing = VOWELS.map(() => [0, 0] as [number, number]);
  let phase = 0;
  for (let at = 0; at < sound.length; at++) {
    const time = at / RATE;
    const syllable = Math.floor(time * SYLLABLES);
    phase += (120 + 25 * Math.sin(time * 3)) / RATE;
    const pulse = phase >= 1 ? 1 : 0;
    phase -= pulse;
    const tones = VOWELS[syllable % VOWELS.length] ?? [];
    const sum = tones.reduce((sum, tone, index) => {
      const memory = ringing[index] ?? [0, 0];
      const fade = Math.exp((-Math.PI * (80 + 40 * index)) / RATE);
      const next =
        pulse +
        2 * fade * Math.cos((2 * Math.PI * tone) / RATE) * memory[0] -
        fade ** 2 * memory[1];
      memory[1] = memory[0];
      memory[0] = next;
      return sum + next * (1 - fade) * (index === 0 ? 1 : 0.5);
    }, 0);
    const isPause = syllable % 7 === 6;
    sound[at] = isPause ? 0 : sum * Math.sqrt(Math.sin(Math.PI * ((time * SYLLABLES) % 1)));
  }
  const loudest = sound.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
  return sound.map((sample) => (0.5 * sample) / loudest);
}
