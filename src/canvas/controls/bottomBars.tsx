import { traducir } from '../../i18n';
import styles from './controls.module.css';
import { type DrawingPreferences, PEN_WIDTHS, STICKY_NOTE_COLORS } from './preferences';

export const StickyColorBar = ({
  colorSticky,
  setColorSticky,
}: Pick<DrawingPreferences, 'colorSticky' | 'setColorSticky'>) => (
  <div className={styles.bottomBar} data-qv-panel-canvas>
    {STICKY_NOTE_COLORS.map((color) => (
      <button
        key={color}
        type="button"
        className={styles.noteColour}
        title={traducir('Color de la nota')}
        aria-label={`${traducir('Color de la nota')} ${color}`}
        aria-pressed={color === colorSticky}
        style={{ background: color }}
        onClick={() => setColorSticky(color)}
      />
    ))}
    <span>{traducir('Hacé clic donde va')}</span>
  </div>
);

export const PenWidthBar = ({
  grosorLapiz,
  setGrosorLapiz,
}: Pick<DrawingPreferences, 'grosorLapiz' | 'setGrosorLapiz'>) => (
  <div className={styles.bottomBar} data-qv-panel-canvas>
    {PEN_WIDTHS.map((width) => (
      <button
        key={width}
        type="button"
        className={styles.penWidth}
        title={traducir('Grosor del trazo')}
        aria-label={`${traducir('Grosor del trazo')} ${width}`}
        aria-pressed={width === grosorLapiz}
        onClick={() => setGrosorLapiz(width)}
      >
        <span style={{ width: Math.max(4, width * 2.2), height: Math.max(4, width * 2.2) }} />
      </button>
    ))}
  </div>
);
