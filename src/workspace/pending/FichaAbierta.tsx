import { ArrowLeft } from 'lucide-react';
import { Suspense } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { lazyExport } from '../../ui/lazyWithReload';
import { Spinner } from '../../ui/Spinner';
import type { Ficha, NombreDeFuente } from './fuentes';
import styles from './SeccionPendiente.module.css';

// The editor is heavy, and comes only with a text.
const EntidadAbierta = lazyExport('EntidadAbierta', () => import('./EntidadAbierta'));

interface FichaAbiertaProps {
  fuente: NombreDeFuente;
  /** Null while it is being read, or when the workspace has no such thing. */
  ficha: Ficha | null;
  isLoading: boolean;
  workspaceId: string;
  onCerrar: () => void;
}

export function FichaAbierta({
  fuente,
  ficha,
  isLoading,
  workspaceId,
  onCerrar,
}: FichaAbiertaProps) {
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
      <Suspense fallback={<Spinner label={traducir('Cargando…')} />}>
        {ficha && fuente === 'entidad' && (
          <EntidadAbierta nombre={ficha.nombre} workspaceId={workspaceId} />
        )}
      </Suspense>
    </article>
  );
}
