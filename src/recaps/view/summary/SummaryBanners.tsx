import type { ReactNode } from 'react';
import { traducir } from '../../../i18n';
import { Spinner } from '../../../ui/Spinner';
import type { SummaryJob } from '../../summary';
import styles from './SummaryTab.module.css';

/** How far the summary is. */
export function SummaryBanners({ job }: { job: SummaryJob | null }) {
  if (job?.estado === 'segundo_plano') {
    return (
      <Banner>
        {traducir('Se cortó la conexión: el resumen se está terminando en segundo plano…')}
      </Banner>
    );
  }
  if (job?.estado === 'error') {
    return (
      <p role="alert" className={styles.failure}>
        {job.error}
      </p>
    );
  }
  if (job?.estado !== 'generando') return null;
  const { avance, texto } = job;
  const isReading = !texto && avance !== null && avance.total > 0;
  return (
    <>
      <Banner>{traducir('Generando resumen…')}</Banner>
      {isReading && (
        <Banner>
          {traducir('Leyendo la reunión — tramo {{n}} de {{total}}', {
            n: Math.min(avance.hechos + 1, avance.total),
            total: avance.total,
          })}
          <progress value={avance.hechos} max={avance.total} />
        </Banner>
      )}
    </>
  );
}

const Banner = ({ children }: { children: ReactNode }) => (
  <p role="status" className={styles.banner}>
    <Spinner size="xs" />
    {children}
  </p>
);
