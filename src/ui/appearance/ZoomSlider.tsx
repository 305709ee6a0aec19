import type { CSSProperties } from 'react';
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
  const selected = Math.max(
    0,
    ZOOM_STEPS.findIndex((step) => step.value === value),
  );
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
        onChange={(event) => {
          const step = ZOOM_STEPS[Number(event.target.value)];
          if (step) onChange(step.value);
        }}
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
