import { ChevronDown } from 'lucide-react';
import type { Ref } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { LAYOUTS, resumenDeTablero, vistaDe } from '../model/vocabulary';
import { useTasksBoards, useTaskViewState } from '../screen/contexts';
import styles from './BarraDeTareas.module.css';

interface BotonDeTableroProps {
  ref: Ref<HTMLButtonElement>;
  abierto: boolean;
  onClick: () => void;
}

/** The open board, or by what the tasks are grouped; opens the list of both. */
export function BotonDeTablero({ ref, abierto, onClick }: BotonDeTableroProps) {
  const { vista } = useTaskViewState();
  const { tablero, recibido, tocado } = useTasksBoards();
  const board = tablero && {
    label: tablero.nombre || traducir('Sin nombre'),
    Icono: LAYOUTS[tablero.layout].Icono,
    color: recibido ? 'var(--purple)' : 'var(--blue)',
  };
  const { label, Icono, color } = board ?? vistaDe(vista);
  const edited = tocado ? traducir('editado, sin guardar') : null;
  return (
    <Button
      ref={ref}
      size="sm"
      className={styles.board}
      aria-expanded={abierto}
      title={
        tablero
          ? [resumenDeTablero(tablero), edited].filter(Boolean).join(' · ')
          : traducir('Cómo se organizan las tareas')
      }
      icon={<Icono size={14} color={color} />}
      onClick={onClick}
    >
      <span className={styles.boardName}>{label}</span>
      {edited && <i role="img" aria-label={traducir('editado')} className={styles.edited} />}
      <ChevronDown size={12} aria-hidden="true" />
    </Button>
  );
}
