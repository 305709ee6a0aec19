import {
  type ClipboardEvent,
  type CSSProperties,
  type KeyboardEvent,
  type MouseEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { traducir } from '../i18n';
import { dosCifras } from '../records/durations';
import styles from './CampoHora.module.css';
import { parseHora } from './parseHora';
import type { ThemePalette } from './theme';

export { parseHora };

interface CampoHoraProps {
  value?: string | null;
  onChange: (hora: string) => void;
  ancho?: CSSProperties['width'];
  theme: ThemePalette;
  style?: CSSProperties;
  disabled?: boolean;
  acento?: string;
  /** Which time it is, where there are several. */
  etiqueta?: string;
}

type BoxName = 'hours' | 'minutes';

/** `waits`: the largest first digit after which a second one can follow. */
const BOXES = {
  hours: { largest: 23, waits: 2, arrowStep: 1 },
  minutes: { largest: 59, waits: 5, arrowStep: 5 },
} as const;

/** The time field: two boxes of two digits, always ready to be typed over. */
export function CampoHora({
  value,
  onChange,
  ancho = 72,
  theme,
  style,
  disabled = false,
  acento = '#9951FF',
  etiqueta,
}: CampoHoraProps) {
  const hours = useRef<HTMLInputElement>(null);
  const minutes = useRef<HTMLInputElement>(null);
  const firstDigit = useRef('');
  const [focused, setFocused] = useState<BoxName | null>(null);
  // What is typed shows while the focus is here, whether or not the owner takes it.
  const [working, setWorking] = useState<string | null>(null);
  const [edits, setEdits] = useState(0);

  const shown = working ?? parseHora(value) ?? '00:00';
  const text = { hours: shown.slice(0, 2), minutes: shown.slice(3) };
  const inputs = { hours, minutes };

  // biome-ignore lint/correctness/useExhaustiveDependencies: every edit leaves the box selected.
  useLayoutEffect(() => {
    if (focused) inputs[focused].current?.select();
  }, [edits, focused]);

  const setTime = (time: string) => {
    setWorking(time);
    if (time !== value) onChange(time);
  };

  const setBox = (box: BoxName, number: number) => {
    const digits = dosCifras(number);
    setTime(box === 'hours' ? `${digits}:${text.minutes}` : `${text.hours}:${digits}`);
  };

  const goTo = (box: BoxName) => {
    firstDigit.current = '';
    inputs[box].current?.focus();
  };

  const typeDigit = (box: BoxName, digit: string) => {
    const { largest, waits } = BOXES[box];
    const both = Number(firstDigit.current + digit);
    const completes = firstDigit.current !== '' && both <= largest;
    setBox(box, completes ? both : Number(digit));
    if (!completes && Number(digit) <= waits) {
      firstDigit.current = digit;
      return;
    }
    firstDigit.current = '';
    if (box === 'hours') goTo('minutes');
  };

  const onText = (box: BoxName, content: string) => {
    setEdits(edits + 1);
    const digit = content.replace(/\D/g, '').at(-1);
    if (digit) typeDigit(box, digit);
    else if (content === '') setBox(box, 0);
  };

  const step = (box: BoxName, direction: 1 | -1, single: boolean) => {
    const { largest, arrowStep } = BOXES[box];
    const by = single ? 1 : arrowStep;
    const from = Number(text[box]) / by;
    const next = direction > 0 ? Math.floor(from) + 1 : Math.ceil(from) - 1;
    const modulus = largest + 1;
    setBox(box, (next * by + modulus) % modulus);
  };

  const onKeyDown = (box: BoxName, event: KeyboardEvent<HTMLInputElement>) => {
    if (event.ctrlKey || event.metaKey || event.altKey) return;
    const { key, currentTarget } = event;
    const isHours = box === 'hours';
    if (key === 'ArrowUp' || key === 'ArrowDown') {
      firstDigit.current = '';
      step(box, key === 'ArrowUp' ? 1 : -1, event.shiftKey);
    } else if (key === 'ArrowLeft' && !isHours) {
      goTo('hours');
    } else if (isHours && ['ArrowRight', ':', '.', ' ', ','].includes(key)) {
      goTo('minutes');
    } else if (key === 'Backspace' || key === 'Delete') {
      firstDigit.current = '';
      setBox(box, 0);
    } else if (/^[ap]$/i.test(key)) {
      // The half of the day, as in "3:30 pm".
      firstDigit.current = '';
      const half = Number(text.hours) % 12;
      setBox('hours', /p/i.test(key) ? half + 12 : half);
    } else if (key === 'Enter') {
      // What was typed holds already; the keyboard keeps its place.
      firstDigit.current = '';
    } else {
      // A digit replaces the content wherever the cursor was put.
      if (key.length === 1) currentTarget.select();
      return;
    }
    event.preventDefault();
    setEdits(edits + 1);
  };

  const onPaste = (event: ClipboardEvent) => {
    const time = parseHora(event.clipboardData.getData('text'));
    if (!time) return;
    event.preventDefault();
    firstDigit.current = '';
    setEdits(edits + 1);
    setTime(time);
  };

  const onPressBesideBoxes = (event: MouseEvent<HTMLElement>) => {
    if (event.target instanceof HTMLInputElement) return;
    event.preventDefault();
    if (disabled) return;
    const { left, width } = event.currentTarget.getBoundingClientRect();
    goTo(event.clientX > left + width / 2 ? 'minutes' : 'hours');
  };

  const renderBox = (box: BoxName, label: string) => (
    <input
      ref={inputs[box]}
      value={text[box]}
      inputMode="numeric"
      maxLength={2}
      autoComplete="off"
      aria-label={etiqueta ? `${etiqueta}: ${label}` : label}
      disabled={disabled}
      className={styles.box}
      onChange={(event) => onText(box, event.target.value)}
      onKeyDown={(event) => onKeyDown(box, event)}
      onPaste={onPaste}
      onFocus={() => {
        firstDigit.current = '';
        setFocused(box);
      }}
      onMouseUp={(event) => event.currentTarget.select()}
    />
  );

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a press beside the boxes leads to the nearer one.
    <span
      className={styles.field}
      onMouseDown={onPressBesideBoxes}
      onBlur={({ currentTarget, relatedTarget }) => {
        if (currentTarget.contains(relatedTarget)) return;
        firstDigit.current = '';
        setFocused(null);
        setWorking(null);
      }}
      style={{
        borderColor: theme.border.primary,
        background: theme.bg.secondary,
        color: theme.text.primary,
        opacity: disabled ? 0.6 : undefined,
        ...style,
        width: ancho,
        ...(focused && { borderColor: acento, boxShadow: `0 0 0 2px ${acento}26` }),
      }}
    >
      {renderBox('hours', traducir('Hora'))}
      <span className={styles.colon}>:</span>
      {renderBox('minutes', traducir('Minutos'))}
    </span>
  );
}
