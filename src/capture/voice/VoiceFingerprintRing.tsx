import { type CSSProperties, useId } from 'react';
import { COLOR_MARCA, COLOR_MARCA_CELESTE, COLOR_MARCA_VIOLETA } from '../../ui/colours';
import styles from './voice.module.css';

const BARS = 128;

interface RingProps {
  vector?: readonly number[] | null;
  tamano?: number;
  /** Draws itself, bar after bar. */
  animada?: boolean;
  /** Grey: it no longer counts. */
  apagada?: boolean;
  grosor?: number;
}

/** A voice fingerprint as a ring of bars, no two people's alike. */
export function VoiceFingerprintRing({
  vector,
  tamano = 160,
  animada = false,
  apagada = false,
  grosor = Math.max(1.4, tamano / 110),
}: RingProps) {
  const gradientId = useId();
  const inner = 0.24 * tamano;
  const longest = 0.48 * tamano - inner;
  const logo = 1.56 * inner;
  return (
    <svg
      viewBox={`${-tamano / 2} ${-tamano / 2} ${tamano} ${tamano}`}
      width={tamano}
      height={tamano}
      aria-hidden="true"
      className={styles.ring}
      data-apagada={apagada || undefined}
    >
      <linearGradient
        id={gradientId}
        gradientUnits="userSpaceOnUse"
        x1={-tamano / 2}
        y1={-tamano / 2}
        x2={tamano / 2}
        y2={tamano / 2}
      >
        <stop stopColor={apagada ? '#9aa4b2' : COLOR_MARCA_CELESTE} />
        <stop offset={0.85} stopColor={apagada ? '#aab3bf' : COLOR_MARCA} />
        <stop offset={1} stopColor={apagada ? '#c3c9d2' : COLOR_MARCA_VIOLETA} />
      </linearGradient>
      <g
        stroke={`url(#${gradientId})`}
        strokeWidth={grosor}
        className={animada ? styles.drawn : ''}
      >
        {barrasDeHuella(vector).map((value, index) => {
          const length = longest * (0.18 + 0.82 * value);
          const angle = (index / BARS) * 2 * Math.PI;
          const [across, up] = [Math.sin(angle), -Math.cos(angle)];
          const style = { '--largo': length, animationDelay: `${9 * index}ms` } as CSSProperties;
          return (
            <line
              // biome-ignore lint/suspicious/noArrayIndexKey: the bars stay where they are.
              key={index}
              x1={inner * across}
              y1={inner * up}
              x2={(inner + length) * across}
              y2={(inner + length) * up}
              style={animada ? style : undefined}
            />
          );
        })}
      </g>
      <image
        href="/qv-isotipo-circular.svg"
        x={-logo / 2}
        y={-logo / 2}
        width={logo}
        height={logo}
      />
    </svg>
  );
}

/** The length of each bar, from 0 to 1. */
export function barrasDeHuella(vector: readonly number[] | null | undefined): number[] {
  if (!vector?.length) return Array(BARS).fill(0.35);
  const at = (index: number) => Math.abs(vector[index % vector.length] ?? 0);
  const sums = Array.from({ length: BARS }, (_, bar) => at(2 * bar) + at(2 * bar + 1));
  const lowest = Math.min(...sums);
  const span = Math.max(...sums) - lowest;
  return sums.map((sum) => (span > 0 ? (sum - lowest) / span : 0.5));
}
