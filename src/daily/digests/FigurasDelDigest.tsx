import { AudioLines, FileText, type LucideIcon, NotebookPen, SquareCheck } from 'lucide-react';
import type { CSSProperties } from 'react';
import { traducir } from '../../i18n';
import type { Report } from '../../records/report';
import type { DigestCounts } from './counts';
import styles from './FigurasDelDigest.module.css';
import { useFiguras } from './useDigests';

const TARJETAS: readonly [keyof DigestCounts, string, LucideIcon, color: string][] = [
  ['tasks', traducir('Tareas cerradas'), SquareCheck, 'var(--green)'],
  ['meetings', traducir('Reuniones'), AudioLines, 'var(--purple)'],
  ['notes', traducir('Daily notes'), NotebookPen, '#f59e0b'],
  ['docs', traducir('Documentos'), FileText, 'var(--blue)'],
];

interface FigurasProps {
  workspaceId: string;
  report: Partial<Report>;
  isLatest: boolean;
}

/** How much happened in the days of a digest, and since it was written. */
export function FigurasDelDigest({ workspaceId, report, isLatest }: FigurasProps) {
  const { range, metricas, novedades } = useFiguras(workspaceId, report, isLatest);
  if (!range) {
    return (
      <p className={styles.none}>
        {traducir('Métricas no disponibles para digests de rango personalizado.')}
      </p>
    );
  }
  // Figures that can't be told are no zeros.
  if (metricas.isError && !metricas.data) return null;
  const nuevas = novedades.isSuccess ? novedades.data : null;
  const hasOwn = report.graficos?.some(({ tipo }) => tipo === 'kpis');
  return (
    <div className={styles.figures}>
      {/* Its line has its place from the start. */}
      {novedades.isLoading && <p className={styles.live} data-pending="" />}
      {nuevas && <EnVivo total={nuevas.tasks + nuevas.meetings + nuevas.notes + nuevas.docs} />}
      {!hasOwn && (
        <div className={styles.cards}>
          {TARJETAS.map(([key, label, Icono, color]) => (
            <div key={key} className={styles.card} style={{ '--kind': color } as CSSProperties}>
              <span className={styles.label}>
                <Icono size={14} aria-hidden="true" />
                {label}
              </span>
              {metricas.data ? (
                <strong>{metricas.data[key]}</strong>
              ) : (
                <i className={styles.pending} />
              )}
              {nuevas && nuevas[key] > 0 && (
                <span
                  className={styles.news}
                  title={traducir('{{n}} desde que se generó el digest', { n: nuevas[key] })}
                >
                  +{nuevas[key]}
                </span>
              )}
            </div>
          ))}
        </div>
      )}
    </div>
  );
}

function EnVivo({ total: n }: { total: number }) {
  return (
    <p className={styles.live} data-news={n > 0 || undefined}>
      {n === 0
        ? traducir('Al día · sin novedades desde el digest')
        : n === 1
          ? traducir('En vivo · 1 novedad desde que se generó el digest')
          : traducir('En vivo · {{n}} novedades desde que se generó el digest', { n })}
    </p>
  );
}
