import { Monitor, Moon, PanelLeft, PanelTop, Sun } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import { updateUserProfile } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { isPhone } from '../../platform/detect';
import { classes } from '../classes';
import { type DarkVariant, useTheme } from '../theme';
import styles from './AppearanceSettings.module.css';
import { NavigationPreview } from './NavigationPreview';
import { ZoomSlider } from './ZoomSlider';

/** How the interface looks on this device. Every change takes effect at once. */
export function AppearanceSettings({ guardarEnServidor = true }: { guardarEnServidor?: boolean }) {
  const { isDark, theme, themeMode, setThemeMode, uiZoom, setUiZoom } = useTheme();
  return (
    <div className={styles.settings}>
      <section>
        <div className={styles.row}>
          {MODES.map(({ mode, label, icon }) => (
            <button
              key={mode}
              type="button"
              aria-pressed={mode === themeMode}
              className={classes(styles.choice, styles.mode)}
              onClick={() => setThemeMode(mode)}
            >
              {icon}
              {label}
            </button>
          ))}
        </div>
        {themeMode !== 'light' && <DarkVariants save={guardarEnServidor} />}
        <p className={styles.caption}>{traducir('Se aplica y se guarda al instante.')}</p>
      </section>

      {/* A telephone has its sections at the lower edge, whatever is chosen. */}
      {!isPhone() && (
        <Group label={traducir('Navegación')}>
          <NavigationChoice />
          <p className={styles.caption}>
            {traducir(
              'Las mismas secciones, en la barra de arriba o en una columna a la izquierda. Queda guardado en este dispositivo.',
            )}
          </p>
        </Group>
      )}

      <Group label={traducir('Tamaño de la interfaz')}>
        <ZoomSlider theme={theme} isDark={isDark} value={uiZoom} onChange={setUiZoom} />
        <p className={styles.caption}>
          {traducir('Escala toda la aplicación. Queda guardado en este dispositivo.')}
        </p>
      </Group>
    </div>
  );
}

const MODES = [
  { mode: 'light', label: traducir('Claro'), icon: <Sun size={15} aria-hidden="true" /> },
  { mode: 'dark', label: traducir('Oscuro'), icon: <Moon size={15} aria-hidden="true" /> },
  { mode: 'auto', label: traducir('Auto'), icon: <Monitor size={15} aria-hidden="true" /> },
] as const;

function Group({ label, children }: { label: string; children: ReactNode }) {
  const id = useId();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset's legend can't be laid out like this.
    <section role="group" aria-labelledby={id}>
      <h3 id={id} className={styles.label}>
        {label}
      </h3>
      {children}
    </section>
  );
}

interface Swatch {
  key: DarkVariant;
  label: string;
  background: string;
  border: string;
  dot: string;
}

const SWATCHES: Swatch[] = [
  {
    key: 'dark-blue',
    label: traducir('Blue'),
    background: '#060c1a',
    border: '#1a2f52',
    dot: '#1C82FF',
  },
  {
    key: 'dark-gray',
    label: traducir('Gray'),
    background: '#111418',
    border: '#2a3347',
    dot: '#6b7280',
  },
  { key: 'black', label: traducir('Black'), background: '#0a0a0a', border: '#2a2a2a', dot: '#444' },
];

function DarkVariants({ save }: { save: boolean }) {
  const { isDark, theme, darkVariant, setDarkVariant } = useTheme();
  const { token } = useAuth();

  const choose = (key: DarkVariant) => {
    if (key === darkVariant) return;
    setDarkVariant(key);
    if (!save) return;
    updateUserProfile({ dark_theme_variant: key }, token).catch((error: unknown) => {
      console.error('[settings] no se pudo guardar la variante oscura:', error);
    });
  };

  return (
    <Group label={traducir('Variante oscura')}>
      <div className={styles.row}>
        {SWATCHES.map(({ key, label, background, border, dot }) => (
          <button
            key={key}
            type="button"
            title={label}
            aria-pressed={key === darkVariant}
            className={classes(styles.choice, styles.swatch)}
            style={{
              background: isDark ? background : theme.bg.tertiary,
              borderColor: isDark ? border : theme.border.secondary,
            }}
            onClick={() => choose(key)}
          >
            <i className={styles.dot} style={{ background: dot }} />
            {label}
          </button>
        ))}
      </div>
    </Group>
  );
}

const POSITIONS = [
  { value: 'arriba', label: traducir('Arriba'), icon: <PanelTop size={14} aria-hidden="true" /> },
  {
    value: 'izquierda',
    label: traducir('A la izquierda'),
    icon: <PanelLeft size={14} aria-hidden="true" />,
  },
] as const;

function NavigationChoice() {
  const { isDark, theme, navegacion, setNavegacion } = useTheme();
  return (
    <div className={styles.row}>
      {POSITIONS.map(({ value, label, icon }) => (
        <button
          key={value}
          type="button"
          aria-pressed={value === navegacion}
          className={classes(styles.choice, styles.position)}
          onClick={() => setNavegacion(value)}
        >
          <NavigationPreview tipo={value} t={theme} isDark={isDark} />
          <span>
            {icon}
            {label}
          </span>
        </button>
      ))}
    </div>
  );
}
