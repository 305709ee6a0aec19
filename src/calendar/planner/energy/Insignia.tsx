import { AudioLines } from 'lucide-react';
import type { ReactNode } from 'react';
import { degradeDeMarca, degradeVioleta } from '../../../ui/colours';
import type { DayZones } from '../dayZones';
import { energyCurve, trazoSuave } from '../energyCurve';

interface InsigniaProps {
  tamano?: number;
  /** Grey: the thing it stands for isn't set up yet. */
  apagada?: boolean;
}

/** The person's own day in miniature. */
export function InsigniaCurvaDeEnergia({ zones, ...badge }: InsigniaProps & { zones: DayZones }) {
  const span = Math.max(1, zones.hasta - zones.desde);
  const points = energyCurve(zones).map(({ minute, energy }) => ({
    x: ((minute - zones.desde) / span) * 100,
    y: 50 - energy * 44,
  }));
  return (
    <Insignia {...badge} fondo={degradeVioleta()} sombra="rgb(126 49 252 / 0.3)">
      <svg viewBox="0 0 100 56" width="62%" overflow="visible" aria-hidden="true">
        <path
          d={trazoSuave(points)}
          fill="none"
          stroke="#fff"
          strokeWidth={7}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </svg>
    </Insignia>
  );
}

/** Stands beside whatever has to do with the person's voice. */
export function InsigniaDeVoz({ tamano = 40, apagada }: InsigniaProps) {
  return (
    <Insignia
      tamano={tamano}
      apagada={apagada}
      fondo={degradeDeMarca()}
      sombra="rgb(28 130 255 / 0.3)"
    >
      <AudioLines size={Math.round(tamano / 2)} strokeWidth={2} aria-hidden="true" />
    </Insignia>
  );
}

interface BadgeProps extends InsigniaProps {
  fondo: string;
  sombra: string;
  children: ReactNode;
}

function Insignia({ tamano = 40, apagada = false, fondo, sombra, children }: BadgeProps) {
  return (
    <span
      style={{
        display: 'inline-grid',
        width: tamano,
        height: tamano,
        flex: 'none',
        borderRadius: '50%',
        background: apagada ? 'linear-gradient(135deg, #9aa4b2, #c3c9d2)' : fondo,
        boxShadow: apagada ? undefined : `0 4px 12px ${sombra}`,
        color: '#fff',
        placeItems: 'center',
      }}
    >
      {children}
    </span>
  );
}
