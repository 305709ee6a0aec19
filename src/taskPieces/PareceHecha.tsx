import { CircleCheck } from 'lucide-react';
import { sendWindowEvent } from '../backend/windowEvents';
import { ChipConIcono } from '../entities/ChipConIcono';
import { traducir } from '../i18n';
import type { EvidenciaDeHecha } from '../records/projectPanel';
import { useHechaDeTarea } from './useHechaDeTarea';

interface PareceHechaProps {
  hecha: EvidenciaDeHecha | null;
  /** Only its sign. */
  compacta?: boolean;
  /** Opens the recap that says so; null where it can't be opened. */
  onAbrirRecap?: (() => void) | null;
}

/** Says that an open task looks done, by what a recap tells. */
export function PareceHecha({ hecha, compacta = false, onAbrirRecap }: PareceHechaProps) {
  if (!hecha) return null;
  const { reunion } = hecha;
  const why = textoDeHecha(hecha);
  if (compacta) {
    const title = [traducir('Parece hecha'), why].filter(Boolean).join(': ');
    return (
      <span role="img" aria-label={traducir('Parece hecha')} title={title} style={GREEN}>
        <CircleCheck size={12} />
      </span>
    );
  }
  const goThere = reunion && (() => sendWindowEvent('qv:goto-recap', { id: reunion.id }));
  const open = onAbrirRecap === undefined ? goThere : onAbrirRecap;
  return (
    <ChipConIcono
      Icono={CircleCheck}
      texto={traducir('Parece hecha')}
      title={why}
      colores={{ bg: 'var(--greenSoft)', texto: 'var(--green-text)' }}
      onClick={
        open
          ? (event) => {
              event.stopPropagation();
              open();
            }
          : undefined
      }
    />
  );
}

const GREEN = { display: 'inline-grid', color: 'var(--green)' } as const;

export const textoDeHecha = ({ por_que, reunion }: EvidenciaDeHecha): string =>
  [por_que, reunion?.nombre].filter(Boolean).join(' — ');

export function PareceHechaDeTarea({
  taskId,
  ...rest
}: Omit<PareceHechaProps, 'hecha'> & { taskId: number | string }) {
  return <PareceHecha hecha={useHechaDeTarea(taskId)} {...rest} />;
}
