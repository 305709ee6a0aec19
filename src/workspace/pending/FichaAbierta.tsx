import { ArrowLeft } from 'lucide-react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { Spinner } from '../../ui/Spinner';
import type { Ficha } from './fuentes';
import styles from './SeccionPendiente.module.css';

interface FichaAbiertaProps {
  /** Null while it is being read, or when the workspace has no such thing. */
  ficha: Ficha | null;
  isLoading: boolean;
  onCerrar: () => void;
}

export function FichaAbierta({ ficha, isLoading, onCerrar }: FichaAbiertaProps) {
  if (!ficha && isLoading) return <Spinner label={traducir('Cargando…')} />;
  return (
    <article className={styles.open}>
      <Button
        autoFocus
        className={styles.back}
        variant="quiet"
        size="sm"
        icon={<ArrowLeft size={14} />}
        onClick={onCerrar}
      >
        {traducir('Volver')}
      </Button>
      <h2>{ficha?.nombre ?? traducir('No lo encontramos en este workspace.')}</h2>
      {ficha?.detalle && <p className={styles.detail}>{ficha.detalle}</p>}
    </article>
  );
}
