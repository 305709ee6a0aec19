import { useEffect, useState } from 'react';

const READ_EVERY_MS = 80;
const SILENCE = 128;
const LOUDER = 1.6;
const NOBODY_SEES = 0.004;

/** How loud the microphone is, from 0 to 1. */
export function useAnalyserLevel(analyser: AnalyserNode | null | undefined, active: boolean) {
  const [level, setLevel] = useState(0);
  useEffect(() => {
    if (!analyser || !active) return;
    const wave = new Uint8Array(analyser.fftSize);
    const timer = setInterval(() => {
      analyser.getByteTimeDomainData(wave);
      setLevel(nivelDeOnda(wave));
    }, READ_EVERY_MS);
    return () => {
      clearInterval(timer);
      setLevel(0);
    };
  }, [analyser, active]);
  return level;
}

export function nivelDeOnda(wave: Uint8Array): number {
  const loudest = wave.reduce((most, sample) => Math.max(most, Math.abs(sample - SILENCE)), 0);
  return Math.min(1, (loudest / SILENCE) * LOUDER);
}

/** The level as the eye likes it: up fast, down slowly. */
export function useNivelSuavizado(nivel: number | null | undefined): number {
  const [shown, setShown] = useState(0);
  const target = Math.max(0, Math.min(nivel ?? 0, 1));
  const isThere = Math.abs(shown - target) < NOBODY_SEES;
  useEffect(() => {
    setShown((before) => suavizar(before, target));
    if (isThere) return;
    const timer = setInterval(() => setShown((now) => suavizar(now, target)), READ_EVERY_MS);
    return () => clearInterval(timer);
  }, [target, isThere]);
  return shown;
}

export function suavizar(before: number, nivel: number): number {
  const target = Math.max(0, Math.min(nivel, 1));
  return before + (target - before) * (target > before ? 0.55 : 0.18);
}
