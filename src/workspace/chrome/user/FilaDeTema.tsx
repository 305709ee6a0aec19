import { Monitor, Moon, Sun } from 'lucide-react';
import { traducir } from '../../../i18n';
import { useTheme } from '../../../ui/theme';
import styles from './FilaDeTema.module.css';

const MODOS = [
  { mode: 'light', Icono: Sun, label: traducir('Claro') },
  { mode: 'dark', Icono: Moon, label: traducir('Oscuro') },
  { mode: 'auto', Icono: Monitor, label: traducir('Auto (sistema)') },
] as const;

export function FilaDeTema() {
  const { themeMode, setThemeMode } = useTheme();
  return (
    <div className={styles.row}>
      <span>{traducir('Tema')}</span>
      <div className={styles.modes}>
        {MODOS.map(({ mode, Icono, label }) => (
          <button
            key={mode}
            type="button"
            title={label}
            aria-label={label}
            aria-pressed={mode === themeMode}
            onClick={() => setThemeMode(mode)}
          >
            <Icono size={14} aria-hidden="true" />
          </button>
        ))}
      </div>
    </div>
  );
}
