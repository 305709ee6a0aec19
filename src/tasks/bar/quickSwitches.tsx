import { CircleDot, Flame, LayoutGrid } from 'lucide-react';
import { useRef } from 'react';
import { traducir } from '../../i18n';
import { DIMENSION_DE_VISTA, LAYOUTS_POR_VISTA } from '../../records/board';
import { IconButton } from '../../ui/Button';
import { CHIPS_DE_ESTADO, LAYOUTS } from '../model/vocabulary';
import { useTaskViewState } from '../screen/contexts';
import type { EstadosExtra } from '../screen/preferences';
import styles from './BarraDeTareas.module.css';
import { PistaDeVistas } from './PistaDeVistas';

/** List, board or timeline, of those that the view can be; by entity also cards. */
export function Layouts() {
  const { vista, layout, enTarjetas, elegirLayout } = useTaskViewState();
  const frame = useRef<HTMLDivElement>(null);
  const current = enTarjetas ? 'tarjetas' : layout;
  const choices = LAYOUTS_POR_VISTA[vista].map((key) => ({
    key,
    Icono: LAYOUTS[key].Icono,
    label: key === 'timeline' ? traducir('Línea de tiempo') : LAYOUTS[key].label,
  }));
  const cards = { key: 'tarjetas' as const, Icono: LayoutGrid, label: traducir('Tarjetas') };
  return (
    <div ref={frame} className={styles.layouts}>
      {[...choices, ...(DIMENSION_DE_VISTA[vista] ? [cards] : [])].map(({ key, Icono, label }) => (
        <IconButton
          key={key}
          size="sm"
          label={label}
          className={key === current ? styles.named : undefined}
          aria-pressed={key === current}
          onClick={() => elegirLayout(key)}
        >
          <Icono size={14} />
          {key === current && <span className={styles.word}>{label}</span>}
        </IconButton>
      ))}
      <PistaDeVistas ancla={frame} />
    </div>
  );
}

export function FiltrosRapidos() {
  const { filtros, filtrar } = useTaskViewState();
  const { wip, urgente } = filtros;
  const all = traducir('Ver todas de nuevo');
  const urgentTitle = wip
    ? traducir('Filtrar urgentes (se suman a las WIP)')
    : urgente
      ? all
      : traducir('Filtrar solo urgentes');
  return (
    <>
      <IconButton
        size="sm"
        label={wip ? all : traducir('Filtrar solo WIP')}
        aria-pressed={wip}
        style={wip ? { color: 'var(--yellow)' } : undefined}
        onClick={() => filtrar({ wip: !wip })}
      >
        <CircleDot size={14} />
      </IconButton>
      <IconButton
        size="sm"
        label={urgentTitle}
        aria-pressed={urgente}
        style={urgente ? { color: 'var(--red)' } : undefined}
        onClick={() => filtrar({ urgente: !urgente })}
      >
        <Flame size={14} />
      </IconButton>
    </>
  );
}

const TITULOS: Record<
  keyof EstadosExtra,
  Record<'columna' | 'lista', [on: string, off: string]>
> = {
  backlog: {
    columna: [traducir('Esconder la columna Backlog'), traducir('Mostrar la columna Backlog')],
    lista: [traducir('Esconder el backlog de nuevo'), traducir('Mostrar también el backlog')],
  },
  hechas: {
    columna: [traducir('Esconder la columna Hecha'), traducir('Mostrar la columna Hecha')],
    lista: [traducir('Esconder las hechas de nuevo'), traducir('Mostrar también las hechas')],
  },
  canceladas: {
    columna: [traducir('Esconder la columna Cancelada'), traducir('Mostrar la columna Cancelada')],
    lista: [
      traducir('Esconder las canceladas de nuevo'),
      traducir('Mostrar también las canceladas'),
    ],
  },
};

/** What lists leave out otherwise; in the status view, its columns. */
export function useExtras() {
  const { vista, filtros, columnasDeEstado, alternarExtra } = useTaskViewState();
  const isByStatus = vista === 'status';
  const shown = isByStatus ? columnasDeEstado : filtros;
  return CHIPS_DE_ESTADO.filter(({ grupo }) => grupo === 'sumar').map((chip) => {
    const estado = chip.key as keyof EstadosExtra;
    const isOn = shown[estado];
    const [on, off] = TITULOS[estado][isByStatus ? 'columna' : 'lista'];
    return { ...chip, isOn, title: isOn ? on : off, alternar: () => alternarExtra(estado) };
  });
}

export const Extras = () =>
  useExtras().map(({ key, Icono, color, isOn, title, alternar }) => (
    <IconButton
      key={key}
      size="sm"
      label={title}
      aria-pressed={isOn}
      style={isOn ? { color } : undefined}
      onClick={alternar}
    >
      <Icono size={14} />
    </IconButton>
  ));
