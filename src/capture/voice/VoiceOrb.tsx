import type { CSSProperties, ReactNode } from 'react';
import { useNivelSuavizado } from './levels';
import styles from './voice.module.css';

export type EstadoDeVoz = 'quieto' | 'escuchando' | 'pensando' | 'listo';

interface VoiceOrbProps {
  nivel?: number;
  estado?: EstadoDeVoz;
  tamano?: number;
  children?: ReactNode;
}

/** Breathes while it waits, grows with the voice it hears, and turns while it thinks. */
export function VoiceOrb({ nivel = 0, estado = 'quieto', tamano = 180, children }: VoiceOrbProps) {
  const heard = useNivelSuavizado(estado === 'escuchando' ? nivel : 0);
  const core = 0.27 * tamano;
  const disc = (radius: number): CSSProperties => ({ width: 2 * radius, height: 2 * radius });
  return (
    <span className={styles.orb} style={{ width: tamano, height: tamano }}>
      <i
        className={styles.halo}
        style={{ ...disc(1.75 * core), transform: `scale(${0.85 + 0.45 * heard})` }}
      />
      {estado === 'escuchando' &&
        [0, 0.8, 1.6].map((delay) => (
          <i
            key={delay}
            className={styles.wave}
            style={{ ...disc(core), animationDelay: `${delay}s` }}
          />
        ))}
      <span className={styles.grows} style={{ transform: `scale(${1 + 0.28 * heard})` }}>
        <i className={styles.core} data-estado={estado} style={disc(core)} />
      </span>
      {estado === 'pensando' && <Arc core={core} />}
      <span className={styles.content}>{children}</span>
    </span>
  );
}

function Arc({ core }: { core: number }) {
  const radius = 1.32 * core;
  const half = radius + 2;
  return (
    <svg
      viewBox={`${-half} ${-half} ${2 * half} ${2 * half}`}
      width={2 * half}
      className={styles.arc}
      data-progress=""
      aria-hidden="true"
    >
      <circle r={radius} strokeDasharray={`${3 * core} ${6 * core}`} />
    </svg>
  );
}
