const BEEP = { hertz: 880, silent: 0.0001, loud: 0.22, rise: 0.02, fall: 0.45, end: 0.5 };

let output: AudioContext | null = null;

/** Called from a press of the person: without one the browser lets nothing sound later. */
export function unlockSound(): void {
  try {
    output ??= new AudioContext();
    if (output.state === 'suspended') void output.resume().catch(() => {});
  } catch {
    // A browser without sound.
  }
}

export function beep(): void {
  if (output?.state !== 'running') return;
  const start = output.currentTime;
  const tone = output.createOscillator();
  const volume = output.createGain();
  tone.type = 'sine';
  tone.frequency.value = BEEP.hertz;
  volume.gain.setValueAtTime(BEEP.silent, start);
  volume.gain.exponentialRampToValueAtTime(BEEP.loud, start + BEEP.rise);
  volume.gain.exponentialRampToValueAtTime(BEEP.silent, start + BEEP.fall);
  tone.connect(volume).connect(output.destination);
  tone.start(start);
  tone.stop(start + BEEP.end);
}

/** The pattern alternates between shaking and resting; 0 stops. */
export function vibrate(pattern: number | number[]): void {
  try {
    navigator.vibrate?.(pattern);
  } catch {
    // A device that can't.
  }
}
