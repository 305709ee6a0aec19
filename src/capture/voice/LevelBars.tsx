import { useEffect, useState } from 'react';
import styles from './voice.module.css';

const LOWEST = 3;

interface LevelBarsProps {
  nivel?: number;
  color: string;
  /** The row stands still while it is off. */
  activo?: boolean;
  alto?: number;
  barras?: number;
  ancho?: number;
}

/** The last levels of the microphone, the newest at the right. */
export function LevelBars({
  nivel = 0,
  color,
  activo = true,
  alto = 18,
  barras = 14,
  ancho = 2.5,
}: LevelBarsProps) {
  const [levels, setLevels] = useState<number[]>(() => Array(barras).fill(0));
  useEffect(() => {
    if (activo) setLevels((before) => [...before.slice(1), nivel]);
  }, [nivel, activo]);
  return (
    <span className={styles.levels} style={{ height: alto, gap: ancho }} aria-hidden="true">
      {levels.map((level, index) => (
        <i
          // biome-ignore lint/suspicious/noArrayIndexKey: the bars stay where they are.
          key={index}
          style={{
            width: ancho,
            height: LOWEST + Math.min(1, level) * (alto - LOWEST),
            background: color,
            opacity: 0.35 + (0.65 * index) / (barras - 1),
          }}
        />
      ))}
    </span>
  );
}
