import styles from './Spinner.module.css';
import type { ThemePalette } from './theme';

const SIZES = { xs: 12, sm: 16, md: 20, lg: 28, xl: 36 } as const;
const COLOURS = { blue: '#1C82FF', green: '#22c55e', red: '#ef4444', neon: '#83D2FF' } as const;

interface SpinnerProps {
  size?: keyof typeof SIZES;
  /** A colour of the palette; "current" takes the colour of the text around it. */
  color?: keyof typeof COLOURS | 'current';
  theme?: ThemePalette;
  isDark?: boolean;
  label?: string;
}

const RESTING_MS = 400;

/**
 * A small one turns beside what somebody writes or draws meanwhile, and a browser finds the styles anew for each
 * picture in which it has moved: a dozen steps a turn are a quarter of them. Styles know no steps of a whole turn.
 * While somebody types it rests: each picture would have the browser look through a long text again.
 */
function turnInSteps(ring: HTMLElement | null) {
  const turn = () =>
    ring?.animate?.(
      { transform: ['none', 'rotate(1turn)'] },
      { duration: 800, iterations: Infinity, easing: 'steps(12)' },
    );
  let turning = turn();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const rest = () => {
    turning?.cancel();
    turning = undefined;
    clearTimeout(timer);
    timer = setTimeout(() => {
      turning = turn();
    }, RESTING_MS);
  };
  window.addEventListener('keydown', rest, true);
  return () => {
    turning?.cancel();
    clearTimeout(timer);
    window.removeEventListener('keydown', rest, true);
  };
}

export function Spinner({ size = 'md', color = 'blue', theme, label }: SpinnerProps) {
  const name = color in COLOURS ? (color as keyof typeof COLOURS) : 'blue';
  const stroke = color === 'current' ? 'currentColor' : (theme?.functional ?? COLOURS)[name];
  return (
    <span className={styles.spinner} title={label} role={label ? 'status' : undefined}>
      <span
        ref={size === 'xs' ? turnInSteps : undefined}
        className={styles.ring}
        data-size={size}
        data-progress=""
        aria-hidden="true"
        style={{
          width: SIZES[size],
          height: SIZES[size],
          borderWidth: size === 'xs' ? 1 : 2,
          color: stroke,
        }}
      />
      {label && (
        <span
          className={styles.label}
          style={{ color: theme?.text.tertiary ?? 'var(--text-tertiary)' }}
        >
          {label}
        </span>
      )}
    </span>
  );
}
