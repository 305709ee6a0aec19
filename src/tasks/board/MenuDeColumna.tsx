import { ArrowLeft, ArrowRight, Ellipsis, Pencil } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import styles from './KanbanBoard.module.css';

interface MenuDeColumnaProps {
  /** Takes the column one place further; absent at that end of the board. */
  onIzquierda?: (() => void) | undefined;
  onDerecha?: (() => void) | undefined;
  onRenombrar?: ((at: { x: number; y: number }) => void) | undefined;
}

/** What is otherwise done with a column by dragging it, or by the right button. */
export function MenuDeColumna({ onIzquierda, onDerecha, onRenombrar }: MenuDeColumnaProps) {
  const [ancla, setAncla] = useState<DOMRect | null>(null);
  return (
    <>
      <IconButton
        size="sm"
        label={traducir('Opciones de la columna')}
        className={styles.options}
        aria-haspopup="menu"
        aria-expanded={ancla !== null}
        onClick={({ currentTarget }) => setAncla(currentTarget.getBoundingClientRect())}
      >
        <Ellipsis size={14} />
      </IconButton>
      {ancla && (
        <MenuDeOpciones
          forma="lista"
          ancla={ancla satisfies Ancla}
          onCerrar={() => setAncla(null)}
          acciones={[
            {
              label: traducir('Mover a la izquierda'),
              Icono: ArrowLeft,
              disabled: !onIzquierda,
              ...(onIzquierda && { onClick: onIzquierda }),
            },
            {
              label: traducir('Mover a la derecha'),
              Icono: ArrowRight,
              disabled: !onDerecha,
              ...(onDerecha && { onClick: onDerecha }),
            },
            onRenombrar && {
              label: traducir('Renombrar…'),
              Icono: Pencil,
              grupo: 'nombre',
              onClick: () => onRenombrar({ x: ancla.left, y: ancla.bottom }),
            },
          ]}
        />
      )}
    </>
  );
}
