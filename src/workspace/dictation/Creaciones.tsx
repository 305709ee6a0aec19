import { Button } from '../../ui/Button';
import { type FilaDeCrear, iconoDeFila } from '../palette';
import styles from './DictadoDeLaBarra.module.css';

interface CreacionesProps {
  filas: readonly FilaDeCrear[];
  /** Which of them is being made. */
  haciendo: FilaDeCrear['action'] | null;
  onCrear: (fila: FilaDeCrear) => void;
}

/** The three things that the palette, too, makes out of a text. */
export const Creaciones = ({ filas, haciendo, onCrear }: CreacionesProps) => (
  <div className={styles.actions}>
    {filas.map((fila) => {
      const Icono = iconoDeFila(fila.icono);
      return (
        <Button
          key={fila.action}
          icon={<Icono size={15} aria-hidden="true" />}
          busy={haciendo === fila.action}
          disabled={!fila.text || (haciendo !== null && haciendo !== fila.action)}
          onClick={() => onCrear(fila)}
        >
          {fila.title}
        </Button>
      );
    })}
  </div>
);
