import { Activity, FileText, Target } from 'lucide-react';
import { frenteColors } from '../../../entities/colours';
import { ProjectStatusBadge } from '../../../entities/projectStatus/ProjectStatusBadge';
import { desglose, stateOf } from '../../../entities/projectStatus/projectStatus';
import { traducir } from '../../../i18n';
import type { KnowledgeEntity } from '../../../records/entity';
import type { EntradaDelPanel } from '../../../records/projectPanel';
import { useAtlasHost } from '../../contexts';
import styles from './status.module.css';
import { useProjectPanelCard } from './useProjectPanelCard';

/** How a project is doing, by the project panel; nothing where that doesn't know it. */
export function ProjectStatusCard({ entity }: { entity: KnowledgeEntity }) {
  const { workspaceId } = useAtlasHost();
  const { tarjeta: card, renglonesDigest, hoy } = useProjectPanelCard(workspaceId, entity);
  if (!card) return null;
  const state = stateOf(card, hoy);
  const { frente } = card;
  return (
    <section className={styles.card}>
      {frente?.objetivo && (
        <p className={styles.head}>
          <Target size={14} style={{ color: frenteColors.base }} aria-hidden="true" />
          <b>{traducir('Objetivo')}:</b> {frente.objetivo}
        </p>
      )}
      <p className={styles.head}>
        <Activity size={14} aria-hidden="true" />
        <b>
          {frente
            ? traducir('Estado de su watchlist «{{n}}»', { n: frente.nombre ?? '' })
            : traducir('Estado del proyecto')}
        </b>
        <ProjectStatusBadge {...{ card, state }} />
      </p>
      {renglonesDigest.length > 0 ? (
        <p title={traducir('Lo que dijo el último digest')}>
          <FileText size={12} className={styles.source} aria-hidden="true" />{' '}
          {renglonesDigest.join(' ')}
        </p>
      ) : (
        <p title={traducir('De sus tareas y reuniones')}>{factsOf(card)}</p>
      )}
    </section>
  );
}

/** What the project's own tasks and meetings tell. */
function factsOf({ tareas = [], desglose_30d }: EntradaDelPanel): string {
  const open =
    tareas.length === 1
      ? traducir('1 tarea abierta')
      : traducir('{{n}} tareas abiertas', { n: tareas.length });
  const month = desglose_30d && desglose(desglose_30d);
  return [open, month || traducir('sin movimiento en los últimos 30 días')].join(' · ');
}
