import { useEffect, useState } from 'react';
import {
  getPomodoroPrefs,
  isPomodoroSoundOn,
  loadPomodoroPrefs,
  savePomodoroPrefs,
  setPomodoroSound,
} from '../backend/pomodoro';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import { IS_NATIVE, isDesktopApp } from '../platform/detect';
import { clampMinutes, type PomodoroMinutes, USUAL_MINUTES } from '../records/pomodoro';
import { Checkbox, Field, TextInput } from '../ui/Field';
import styles from './Settings.module.css';

/** Every change counts at once, on this device and, but for the sound, on the person's others. */
export function SeccionPomodoro() {
  const { token } = useAuth();
  const [prefs, setPrefs] = useState(getPomodoroPrefs);
  useEffect(() => {
    let isCurrent = true;
    void loadPomodoroPrefs(token).then((loaded) => isCurrent && setPrefs(loaded));
    return () => {
      isCurrent = false;
    };
  }, [token]);
  const change = (changed: Partial<typeof prefs>) => {
    const next = { ...prefs, ...changed };
    setPrefs(next);
    void savePomodoroPrefs(next, token);
  };
  const minutes = (name: keyof PomodoroMinutes, label: string) => (
    <Minutos name={name} label={label} value={prefs[name]} onChange={change} />
  );
  return (
    <>
      {(IS_NATIVE || isDesktopApp()) && (
        <section>
          <h3>{traducir('Pomodoro (menu bar)')}</h3>
          <p className={styles.help}>
            {traducir(
              'Duración del foco y del descanso, en minutos. Los mismos valen en la app del teléfono.',
            )}
          </p>
          <div className={styles.minutes}>
            {minutes('focusMin', traducir('Foco'))}
            {minutes('breakMin', traducir('Descanso'))}
          </div>
        </section>
      )}
      <section className={styles.form}>
        <Checkbox checked={prefs.checkin} onChange={(checkin) => change({ checkin })}>
          <strong>{traducir('Check-in en el descanso')}</strong>
          <span className={styles.help}>
            {traducir(
              'Una consigna corta de diez segundos para sacar la vista de la pantalla. No mide nada ni lleva racha.',
            )}
          </span>
        </Checkbox>
        {/* The desktop app rings by itself. */}
        {!isDesktopApp() && <Sonido />}
      </section>
    </>
  );
}

function Sonido() {
  const [isOn, setOn] = useState(isPomodoroSoundOn);
  const change = (on: boolean) => {
    setOn(on);
    setPomodoroSound(on);
  };
  return (
    <Checkbox checked={isOn} onChange={change}>
      <strong>{traducir('Sonido del Pomodoro')}</strong>
      <span className={styles.help}>
        {traducir('Al terminar cada bloque y cada descanso, en este dispositivo.')}
      </span>
    </Checkbox>
  );
}

interface MinutosProps {
  name: keyof PomodoroMinutes;
  label: string;
  value: number;
  onChange: (changed: Partial<PomodoroMinutes>) => void;
}

function Minutos({ name, label, value, onChange }: MinutosProps) {
  /** What stands in the field may be no number yet. */
  const [typed, setTyped] = useState<string | null>(null);
  return (
    <Field label={label}>
      <TextInput
        type="number"
        min={1}
        max={clampMinutes(name, Number.MAX_VALUE, 0)}
        value={typed ?? value}
        onChange={({ target }) => {
          setTyped(target.value);
          onChange({
            [name]: clampMinutes(name, Number(target.value) || null, USUAL_MINUTES[name]),
          });
        }}
        onBlur={() => setTyped(null)}
      />
    </Field>
  );
}
