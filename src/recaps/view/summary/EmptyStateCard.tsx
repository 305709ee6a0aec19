import { FileText, Sparkles } from 'lucide-react';
import { type ComponentProps, type ReactNode, useSyncExternalStore } from 'react';
import type { RowId } from '../../../backend/events';
import { traducir } from '../../../i18n';
import { onUnfinishedChange, reasonOfWaiting } from '../../../platform/recordingGuard';
import { Spinner } from '../../../ui/Spinner';
import styles from './EmptyStateCard.module.css';
import { ANOTHER_RUNNING, type Summarizing } from './useSummarize';

interface EmptyStateCardProps extends ComponentProps<'button'> {
  icono: ReactNode;
  titulo: string;
  texto: string;
}

/** Says in the middle of an empty text what could stand there. Pressing it, where it can be, begins that. */
export function EmptyStateCard({ icono, titulo, texto, children, ...button }: EmptyStateCardProps) {
  const inside = (
    <>
      <span className={styles.icon}>{icono}</span>
      <strong>{titulo}</strong>
      <span className={styles.text}>{texto}</span>
      {children}
    </>
  );
  if (!button.onClick) return <div className={styles.card}>{inside}</div>;
  return (
    <button type="button" className={styles.card} {...button}>
      {inside}
    </button>
  );
}

interface EmptySummaryCardProps {
  recapId: RowId;
  summarizing: Pick<Summarizing, 'hasTranscript' | 'isAnotherRunning'>;
  /** Left out for who may only read. */
  onGenerar: (() => void) | undefined;
}

export function EmptySummaryCard({ recapId, summarizing, onGenerar }: EmptySummaryCardProps) {
  const titulo = traducir('Todavía no hay resumen');
  const reason = useSyncExternalStore(onUnfinishedChange, () => reasonOfWaiting(recapId));
  if (reason !== null && !summarizing.hasTranscript) {
    return (
      <EmptyStateCard
        icono={reason ? <FileText size={24} /> : <Spinner size="lg" />}
        titulo={traducir('Las palabras de esta grabación todavía no llegaron')}
        texto={reason || traducir('El resumen se escribe solo apenas lleguen.')}
      />
    );
  }
  const isReady = summarizing.hasTranscript && !summarizing.isAnotherRunning;
  if (!onGenerar || !isReady) {
    const missing = summarizing.hasTranscript
      ? ANOTHER_RUNNING
      : traducir('Grabá o agregá una transcripción para poder generar el resumen.');
    return (
      <EmptyStateCard
        icono={<FileText size={24} />}
        titulo={titulo}
        texto={onGenerar ? missing : ''}
      />
    );
  }
  return (
    <EmptyStateCard
      icono={<Sparkles size={24} />}
      titulo={titulo}
      texto={traducir(
        'Generá un resumen con IA a partir de la transcripción y tus notas. También podés escribirlo a mano.',
      )}
      onClick={onGenerar}
    >
      <span className={styles.action}>
        <Sparkles size={14} />
        {traducir('Generar resumen')}
      </span>
    </EmptyStateCard>
  );
}

export const GeneratingSummaryCard = () => (
  <EmptyStateCard
    icono={<Spinner size="lg" />}
    titulo={traducir('Generando el resumen…')}
    texto={traducir(
      'Puede tardar un minuto. Podés salir del recap: sigue generándose y aparece acá.',
    )}
  />
);
