import { Users } from 'lucide-react';
import type { CSSProperties } from 'react';
import { traducir } from '../../../i18n';
import { useContadoresCompartidos } from '../../../sharing/contadores';
import styles from './BotonCompartidos.module.css';

interface BotonCompartidosProps {
  fondoMarco: string | null;
  /** Where there is little room: it shows only while something new waits there. */
  soloConPunto?: boolean;
  onAbrir: () => void;
}

export function BotonCompartidos({
  fondoMarco,
  soloConPunto = false,
  onAbrir,
}: BotonCompartidosProps) {
  const { porAceptar, hayPunto } = useContadoresCompartidos();
  if (soloConPunto && !hayPunto) return null;
  const label = etiqueta(porAceptar, hayPunto);
  return (
    <button
      type="button"
      title={label}
      aria-label={label}
      className={styles.button}
      style={{ '--around': fondoMarco ?? 'var(--bg-primary)' } as CSSProperties}
      onClick={onAbrir}
    >
      <span className={styles.icon}>
        <Users size={15} aria-hidden="true" />
        {hayPunto && <span className={styles.dot} />}
      </span>
      <span className={styles.text}>{traducir('Compartidos')}</span>
    </button>
  );
}

function etiqueta(porAceptar: number, hayPunto: boolean): string {
  if (porAceptar > 0) return traducir('Compartidos: tenés algo para aceptar');
  if (hayPunto) return traducir('Compartidos: te compartieron algo nuevo');
  return traducir('Compartidos');
}
