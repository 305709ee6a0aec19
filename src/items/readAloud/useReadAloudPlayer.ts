import { useEffect, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import type { ReadingPiece } from './prepareReading';

export const speechSupported = () => typeof speechSynthesis !== 'undefined';

const RATE = 'qv_lectura_velocidad';
const VOICE = 'qv_lectura_voz';

/** The browser tells so when the reader itself stopped it. */
const STOPPED = new Set(['interrupted', 'canceled']);

/** Reads words aloud, a piece after the other, and tells which word is being said. */
export function useReadAloudPlayer(words: readonly string[], pieces: readonly ReadingPiece[]) {
  const [current, setCurrent] = useState(-1);
  const [playing, setPlaying] = useState(false);
  const [error, setError] = useState('');
  const [rate, setRate] = useState(() => Number(readText(RATE)) || 1);
  const [voiceId, setVoiceId] = useState(() => readText(VOICE) ?? '');
  const voices = useVoices();
  /** What an earlier piece still reports counts no more. */
  const turn = useRef(0);
  useEffect(() => () => stopSpeaking(), []);

  function stop() {
    turn.current += 1;
    stopSpeaking();
    setPlaying(false);
  }

  function speak(word: number, how: { rate: number; voiceId: string }) {
    stop();
    const own = turn.current;
    const piece = pieces.find(({ to }) => word < to);
    if (!piece) return setCurrent(-1);
    const said = words.slice(word, piece.to);
    const utterance = new SpeechSynthesisUtterance(said.join(' '));
    const voice = voices.find(({ voiceURI }) => voiceURI === how.voiceId);
    if (voice) utterance.voice = voice;
    utterance.lang = voice?.lang ?? traducir('es-AR');
    utterance.rate = how.rate;
    const when = (act: () => void) => () => own === turn.current && act();
    utterance.onboundary = ({ charIndex }) =>
      when(() => setCurrent(word + wordAt(said, charIndex)))();
    utterance.onend = when(() => speak(piece.to, how));
    utterance.onerror = ({ error: reason }) =>
      when(() => {
        setPlaying(false);
        if (!STOPPED.has(reason)) setError(traducir('No se pudo leer en voz alta.'));
      })();
    setError('');
    setCurrent(word);
    setPlaying(true);
    speechSynthesis.speak(utterance);
  }

  function change(how: { rate?: number; voiceId?: string }) {
    const next = { rate, voiceId, ...how };
    setRate(next.rate);
    setVoiceId(next.voiceId);
    writeText(RATE, String(next.rate));
    writeText(VOICE, next.voiceId);
    if (playing) speak(Math.max(0, current), next);
  }

  return {
    current,
    setCurrent,
    playing,
    error,
    rate,
    voiceId,
    voices: voices.map(({ voiceURI: id, name, lang }) => ({ id, label: `${name} (${lang})` })),
    startFromWord: (word: number) => speak(word, { rate, voiceId }),
    togglePlay: () => (playing ? stop() : speak(Math.max(0, current), { rate, voiceId })),
    onRateChange: (next: number) => change({ rate: next }),
    onVoiceChange: (next: string) => change({ voiceId: next }),
  };
}

function stopSpeaking() {
  if (speechSupported()) speechSynthesis.cancel();
}

/** The number of the word in which a letter of the spoken text stands. */
function wordAt(words: readonly string[], letter: number): number {
  let end = -1;
  const index = words.findIndex((word) => {
    end += word.length + 1;
    return letter <= end;
  });
  return Math.max(0, index);
}

/** Some browsers only know them a moment after they were first asked. */
function useVoices(): SpeechSynthesisVoice[] {
  const [voices, setVoices] = useState(() =>
    speechSupported() ? speechSynthesis.getVoices() : [],
  );
  useEffect(() => {
    if (!speechSupported()) return;
    const read = () => setVoices(speechSynthesis.getVoices());
    speechSynthesis.addEventListener('voiceschanged', read);
    return () => speechSynthesis.removeEventListener('voiceschanged', read);
  }, []);
  return voices;
}
