import { type CSSProperties, useMemo } from 'react';
import { type SpeakerCentroid, YO } from '../../../records/voice';
import { spokenLines } from './labels';
import type { Links } from './links';
import styles from './SpeakersPanel.module.css';
import { colourOfSpeaker } from './speakerColours';

interface DiarizedTranscriptProps {
  text: string;
  voices: readonly SpeakerCentroid[];
  links: Links;
}

/** A transcript with its speakers, each in a colour. */
export function DiarizedTranscript({ text, voices, links }: DiarizedTranscriptProps) {
  const lines = useMemo(() => spokenLines(text), [text]);
  return (
    <div className={styles.scroll}>
      <ol className={styles.lines}>
        {lines.map(({ time, label, text: words }, at) => {
          const index = indexOf(label, voices, links);
          const style = { '--speaker': index === null ? undefined : colourOfSpeaker(index) };
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: a text has no other places.
            <li key={at} style={style as CSSProperties} data-labelled={label !== null || undefined}>
              {time && <time>{time}</time>}
              <span>
                {label && <b>{(index !== null && links[index]?.name) || label}:</b>} {words}
              </span>
            </li>
          );
        })}
      </ol>
    </div>
  );
}

/** Whose line it is; null where only the label itself says so. */
function indexOf(
  label: string | null,
  voices: readonly SpeakerCentroid[],
  links: Links,
): number | null {
  const letter = /^Speaker ([A-Z])$/.exec(label ?? '')?.[1];
  if (letter) return letter.charCodeAt(0) - 65;
  const own = label === YO && voices.find(({ yo }) => yo);
  if (own) return own.speaker;
  const linked = Object.entries(links).find(([, { name }]) => name === label);
  return linked ? Number(linked[0]) : null;
}
