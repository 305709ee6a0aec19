import { traducir } from '../../i18n';
import { between } from '../../records/between';
import styles from './controls.module.css';

const CANVAS_PALETTE = [
  ...['#1a1a1a', '#414141', '#757575', '#c9c9c9', '#e6e6e6', '#ffffff'],
  ...['#fff9b1', '#d5f692', '#a6ccf5', '#ffcee0', '#ffd599', '#d0c6ff'],
  ...['#f5d128', '#8fd14f', '#2d9bf0', '#ff9d48', '#f24726', '#9510ac'],
  ...['#cee741', '#0ca789', '#1a1aa8', '#e91e63', '#b96b00', '#6741d9'],
];

interface ChoicesProps<Value> {
  title?: string;
  options: readonly { value: Value; label: string }[];
  chosen?: Value | null;
  /** One below the other. */
  isList?: boolean;
  onChoose: (value: Value) => void;
}

export function Choices<Value extends string | number | boolean | null>({
  title,
  options,
  chosen,
  isList = false,
  onChoose,
}: ChoicesProps<Value>) {
  return (
    <>
      {title && <h4>{title}</h4>}
      <div className={styles.choices} data-list={isList || undefined}>
        {options.map(({ value, label }) => (
          <button
            key={String(value)}
            type="button"
            aria-pressed={chosen === undefined ? undefined : chosen === value}
            onClick={() => onChoose(value)}
          >
            {label}
          </button>
        ))}
      </div>
    </>
  );
}

interface ColourChoiceProps {
  title?: string;
  colour: string | null;
  /** What the field shows where the colour has no number. */
  fallback: string;
  onChoose: (colour: string) => void;
}

export const ColourChoice = ({ title, colour, fallback, onChoose }: ColourChoiceProps) => (
  <>
    {title && <h4>{title}</h4>}
    <div className={styles.palette}>
      {CANVAS_PALETTE.map((one) => (
        <button
          key={one}
          type="button"
          aria-label={one}
          aria-pressed={one === colour}
          style={{ background: one }}
          onClick={() => onChoose(one)}
        />
      ))}
    </div>
    <input
      type="color"
      className={styles.colourField}
      aria-label={traducir('Otro color')}
      value={colour?.startsWith('#') ? colour.slice(0, 7) : fallback}
      onChange={({ target }) => onChoose(target.value)}
    />
  </>
);

const [LEAST, MOST] = [8, 128];

export function FontSize({
  size,
  onChoose,
}: {
  size: number | null;
  onChoose: (size: number) => void;
}) {
  const now = size ?? 20;
  const possible = (wanted: number) => between(wanted || 20, LEAST, MOST);
  const choose = (wanted: number) => onChoose(possible(wanted));
  return (
    <>
      <h4>{traducir('Tamaño')}</h4>
      <div className={styles.choices}>
        <button type="button" onClick={() => choose(now - 2)}>
          −
        </button>
        <input
          type="number"
          className={styles.sizeField}
          min={LEAST}
          max={MOST}
          aria-label={traducir('Tamaño')}
          // A new one for each size that is chosen elsewhere.
          key={now}
          defaultValue={Math.round(now)}
          onBlur={({ target }) => {
            const wanted = possible(Number(target.value));
            target.value = String(Math.round(wanted));
            if (wanted !== now) onChoose(wanted);
          }}
          onKeyDown={(event) => event.key === 'Enter' && event.currentTarget.blur()}
        />
        <button type="button" onClick={() => choose(now + 2)}>
          +
        </button>
      </div>
      <Choices
        options={[12, 16, 20, 24, 28, 36, 48].map((value) => ({ value, label: String(value) }))}
        chosen={size}
        onChoose={choose}
      />
    </>
  );
}
