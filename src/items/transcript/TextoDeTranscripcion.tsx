import { useMemo } from 'react';
import { stretchesOf } from './lines';
import styles from './transcript.module.css';

/** A transcript to read. What the person said themselves stands out. */
export function TextoDeTranscripcion({ texto }: { texto: string }) {
  const stretches = useMemo(() => stretchesOf(texto), [texto]);
  return (
    <div className={styles.text}>
      {stretches.map(({ text, isOwn }, index) =>
        // biome-ignore lint/suspicious/noArrayIndexKey: a text has no other places.
        isOwn ? <b key={index}>{text}</b> : text,
      )}
    </div>
  );
}
