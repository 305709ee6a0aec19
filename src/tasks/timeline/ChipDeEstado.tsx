import { NotebookPen } from 'lucide-react';
import { traducir } from '../../i18n';
import type { ScreenTask } from '../../records/task';
import { tiempoDesde } from '../../taskPieces/dates';
import { textoSoloLectura } from '../../taskPieces/readOnly';
import { STATUS_CONFIG } from '../../taskPieces/states';
import { useLabelInRow } from '../../ui/rowName';
import styles from './chips.module.css';
import { useTimeline } from './context';
import { type EstadoEnTimeline, estaTrabada } from './look';

interface ChipDeEstadoProps {
  task: ScreenTask;
  estado: EstadoEnTimeline;
}

export function ChipDeEstado({ task, estado }: ChipDeEstadoProps) {
  const { abrir } = useTimeline();
  const config = STATUS_CONFIG.find(({ key }) => key === estado);
  const label = config?.label ?? traducir('Provisoria');
  const Icono = config?.Icono ?? NotebookPen;
  const name = useLabelInRow(label);
  const isFixed = estaTrabada(task);
  const title = [
    label,
    estado === 'wip' && tiempoDesde(task.wip_since),
    estado === 'ghost' && traducir('Se confirma al cerrar el día'),
    isFixed ? textoSoloLectura(task) : traducir('Clic para cambiarlo'),
  ]
    .filter(Boolean)
    .join(' · ');
  const contents = (
    <>
      <Icono size={9} aria-hidden="true" />
      <span>{label}</span>
    </>
  );
  if (isFixed) {
    return (
      <span className={styles.status} title={title}>
        {contents}
      </span>
    );
  }
  return (
    <button
      type="button"
      className={styles.status}
      title={title}
      aria-label={name}
      aria-haspopup="menu"
      onClick={({ currentTarget }) =>
        abrir({ que: 'estado', task, ancla: currentTarget.getBoundingClientRect() })
      }
    >
      {contents}
    </button>
  );
}
