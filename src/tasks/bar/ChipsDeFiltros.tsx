import { X } from 'lucide-react';
import type { CSSProperties } from 'react';
import { traducir } from '../../i18n';
import { COLOR_BACKLOG, URGENCY_CONFIG } from '../../taskPieces/states';
import { activeFilterCount, type Filtros, filtrosDeVista, SIN_FILTROS } from '../model/filters';
import { CHIPS_DE_ESTADO } from '../model/vocabulary';
import { useTasksData, useTaskViewState } from '../screen/contexts';
import styles from './BarraDeTareas.module.css';

interface Chip {
  key: keyof Filtros;
  label: string;
  color: string;
}

/**
 * The filters that narrow the list, with a way to take each off. `todos` are also those that have a switch
 * of their own, where it isn't in sight.
 */
export function ChipsDeFiltros({ todos }: { todos: boolean }) {
  const { vista, filtros, filtrar } = useTaskViewState();
  const { entidades } = useTasksData();
  const nameOf = (id: string) =>
    entidades.find((entity) => String(entity.id) === id)?.canonical_name ?? id;
  const shown = filtrosDeVista(filtros, vista);
  const chips = [...(todos ? chipsDeInterruptores(shown) : []), ...chipsDe(shown, nameOf)];
  return (
    <div className={styles.chips}>
      {activeFilterCount(shown) === 0 && <em>{traducir('sin filtros')}</em>}
      {chips.map(({ key, label, color }) => (
        <span key={key} className={styles.chip} style={{ '--chip': color } as CSSProperties}>
          <span>{label}</span>
          <button
            type="button"
            className={styles.off}
            title={traducir('Quitar {{n}}', { n: label })}
            aria-label={traducir('Quitar {{n}}', { n: label })}
            onClick={() => filtrar({ [key]: SIN_FILTROS[key] })}
          >
            <X size={10} aria-hidden="true" />
          </button>
        </span>
      ))}
    </div>
  );
}

const chipsDeInterruptores = (filtros: Filtros): Chip[] =>
  CHIPS_DE_ESTADO.flatMap(({ key, label, color }) =>
    key !== 'pendientes' && key !== 'recordatorios' && key !== 'backlog' && filtros[key]
      ? { key, label, color }
      : [],
  );

function chipsDe(filtros: Filtros, nameOf: (id: string) => string): Chip[] {
  const { estado, recordatorios, backlog, urgencias, fecha } = filtros;
  const { personas, organizaciones, proyectos } = filtros;
  const urgencia = URGENCY_CONFIG.find(({ key }) => key === urgencias[0])?.label ?? '';
  const several = (ids: readonly string[], one: string, many: string) =>
    ids.length === 1 ? one : `${ids.length} ${many}`;
  const chips: (Chip | false)[] = [
    estado !== 'all' && {
      key: 'estado',
      label: estado === 'pending' ? traducir('Pendientes') : traducir('Hechos'),
      color: 'var(--blue)',
    },
    recordatorios && {
      key: 'recordatorios',
      label: traducir('Recordatorios'),
      color: 'var(--blue)',
    },
    backlog && { key: 'backlog', label: traducir('Backlog'), color: COLOR_BACKLOG },
    personas.length > 0 && {
      key: 'personas',
      label: several(personas, nameOf(personas[0] ?? ''), traducir('personas')),
      color: 'var(--blue)',
    },
    organizaciones.length > 0 && {
      key: 'organizaciones',
      label: several(organizaciones, nameOf(organizaciones[0] ?? ''), traducir('organizaciones')),
      color: 'var(--yellow)',
    },
    proyectos.length > 0 && {
      key: 'proyectos',
      label: several(proyectos, nameOf(proyectos[0] ?? ''), traducir('proyectos')),
      color: 'var(--green)',
    },
    urgencias.length > 0 && {
      key: 'urgencias',
      label: several(urgencias, urgencia, traducir('urgencias')),
      color: 'var(--orange)',
    },
    fecha !== null && {
      key: 'fecha',
      label: fecha === 'with' ? traducir('Con fecha') : traducir('Sin fecha'),
      color: 'var(--purple)',
    },
  ];
  return chips.filter((chip) => chip !== false);
}
