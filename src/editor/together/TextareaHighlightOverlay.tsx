import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { RemoteCursor } from './SharedTranscript';
import styles from './TextareaHighlightOverlay.module.css';

interface TextareaHighlightOverlayProps {
  textareaRef: RefObject<HTMLTextAreaElement | null>;
  /** What the text area shows. */
  text: string;
  cursors: readonly RemoteCursor[];
  isDark?: boolean;
}

type Marker = RemoteCursor & { top: number; left: number; height: number };

/** The other people's cursors over a text area, each with a name. Lies in the area's positioned box. */
export function TextareaHighlightOverlay({
  textareaRef,
  text,
  cursors,
  isDark = false,
}: TextareaHighlightOverlayProps) {
  const [markers, setMarkers] = useState<Marker[]>([]);
  const mirror = useRef<HTMLDivElement | null>(null);
  useEffect(() => () => mirror.current?.remove(), []);

  useLayoutEffect(() => {
    const area = textareaRef.current;
    if (!area || cursors.length === 0) return setMarkers([]);
    const measure = () => {
      mirror.current ??= makeMirror();
      setMarkers(placeCursors(area, mirror.current, text, cursors));
    };
    measure();
    const sizes = new ResizeObserver(measure);
    sizes.observe(area);
    area.addEventListener('scroll', measure);
    return () => {
      sizes.disconnect();
      area.removeEventListener('scroll', measure);
    };
  }, [textareaRef, text, cursors]);

  return (
    <div className={styles.overlay} aria-hidden="true">
      {markers.map(({ clientId, name, color, ...place }) => (
        <span key={clientId} className={styles.cursor} style={{ ...place, background: color }}>
          <span style={{ background: color, color: isDark ? '#0a0a0a' : '#fff' }}>{name}</span>
        </span>
      ))}
    </div>
  );
}

/** What decides where a letter of a text area stands. */
const MIRRORED = [
  'fontFamily',
  'fontSize',
  'fontWeight',
  'fontStyle',
  'letterSpacing',
  'lineHeight',
  'textTransform',
  'textIndent',
  'whiteSpace',
  'wordSpacing',
  'wordBreak',
  'overflowWrap',
  'paddingTop',
  'paddingRight',
  'paddingBottom',
  'paddingLeft',
  'borderTopWidth',
  'borderRightWidth',
  'borderBottomWidth',
  'borderLeftWidth',
  'boxSizing',
  'tabSize',
] as const;

function makeMirror(): HTMLDivElement {
  const mirror = document.createElement('div');
  mirror.className = styles.mirror ?? '';
  mirror.setAttribute('aria-hidden', 'true');
  return document.body.appendChild(mirror);
}

/** Lays the text out once more, out of sight, up to each cursor. */
function placeCursors(
  area: HTMLTextAreaElement,
  mirror: HTMLDivElement,
  text: string,
  cursors: readonly RemoteCursor[],
): Marker[] {
  const computed = getComputedStyle(area);
  for (const name of MIRRORED) mirror.style[name] = computed[name];
  Object.assign(mirror.style, {
    boxSizing: 'border-box',
    width: `${area.clientWidth}px`,
    whiteSpace: 'pre-wrap',
    overflowWrap: 'break-word',
  });
  return cursors.map((cursor) => {
    const place = document.createElement('span');
    place.textContent = '\u00a0';
    mirror.replaceChildren(text.slice(0, Math.max(0, cursor.index)), place);
    return {
      ...cursor,
      top: area.offsetTop + place.offsetTop - area.scrollTop,
      left: area.offsetLeft + place.offsetLeft - area.scrollLeft,
      height: place.offsetHeight || Number.parseFloat(computed.lineHeight) || 18,
    };
  });
}
