import { type CSSProperties, useEffect, useEffectEvent, useState } from 'react';
import { traducir } from '../../i18n';
import { type ThemePalette, ZOOM_STEPS, zoomPercent } from '../theme';
import { ZoomPreview } from './ZoomPreview';
import styles from './ZoomSlider.module.css';

interface ZoomSliderProps {
  theme: ThemePalette;
  isDark: boolean;
  value: number;
  onChange: (zoom: number) => void;
}

export function ZoomSlider({ theme, isDark, value, onChange }: ZoomSliderProps) {
  const stored = Math.max(
    0,
    ZOOM_STEPS.findIndex((step) => step.value === value),
  );
  const choose = (index: number) => {
    const step = ZOOM_STEPS[index];
    if (step) onChange(step.value);
  };
  const { held, hold } = useHeldThumb(choose);
  const selected = held ?? stored;
  const current = ZOOM_STEPS[selected] ?? ZOOM_STEPS[0];
  const percent = zoomPercent(current.value);

  const variables = {
    '--qv-zoom-track': theme.border.primary,
    '--qv-zoom-thumb-border': isDark ? theme.border.primary : 'rgba(0,0,0,0.18)',
    '--qv-zoom-ring': `${theme.functional.blue}55`,
  } as CSSProperties;

  return (
    <div className={styles.slider} style={variables}>
      <div className={styles.steps}>
        {ZOOM_STEPS.map((step) => (
          <button
            key={step.value}
            type="button"
            title={`${zoomPercent(step.value)}% · ${step.label}`}
            aria-label={`${step.label}, ${zoomPercent(step.value)}%`}
            aria-pressed={step === current}
            onClick={() => onChange(step.value)}
          >
            <ZoomPreview
              zoom={step.value}
              active={step === current}
              theme={theme}
              isDark={isDark}
            />
          </button>
        ))}
      </div>
      <div className={styles.ticks} aria-hidden="true">
        {ZOOM_STEPS.map((step) => (
          <i key={step.value} />
        ))}
      </div>
      <input
        type="range"
        className="qv-zoom-slider"
        min={0}
        max={ZOOM_STEPS.length - 1}
        step={1}
        value={selected}
        aria-label={traducir('Tamaño de la interfaz')}
        aria-valuetext={`${percent}${traducir(' por ciento, ')}${current.label}`}
        onPointerDown={() => hold(stored)}
        onChange={({ target }) => (held === null ? choose : hold)(Number(target.value))}
      />
      <div className={styles.captions}>
        <span>{traducir('Más espacio')}</span>
        <strong>
          {current.label} · {percent}%{current.value === 1 && ` ${traducir('(predeterminado)')}`}
        </strong>
        <span>{traducir('Texto más grande')}</span>
      </div>
    </div>
  );
}

/**
 * A new size moves the slider itself. While the thumb is held that would take it from under the
 * pointer, so what it stands at counts only when it is let go.
 */
function useHeldThumb(choose: (index: number) => void) {
  const [held, hold] = useState<number | null>(null);
  const isHeld = held !== null;
  const letGo = useEffectEvent(() => {
    if (held !== null) choose(held);
    hold(null);
  });
  useEffect(() => {
    if (!isHeld) return;
    const onEnd = () => letGo();
    const ends = ['pointerup', 'pointercancel'] as const;
    for (const end of ends) window.addEventListener(end, onEnd);
    return () => {
      for (const end of ends) window.removeEventListener(end, onEnd);
    };
  }, [isHeld]);
  return { held, hold };
}
