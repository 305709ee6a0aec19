/*
 * Shows a project's status from the card that useProjectPanelCard finds for the entity, with its
 * objective above. The hook supplies the card, the digest lines and the current day together, and
 * this only lays them out.
 */
import { frenteColors } from '../../../entities/colours';
import {
  ObjectiveLine,
  ProjectStatusLine,
} from '../../../entities/projectStatus/ProjectStatusLine';
import { traducir } from '../../../i18n';
import type { KnowledgeEntity } from '../../../records/entity';
import { useAtlasHost } from '../../contexts';
import styles from './status.module.css';
import { useProjectPanelCard } from './useProjectPanelCard';

/** How a project is doing, by the project panel; nothing where that doesn't know it. */
export function ProjectStatusCard({ entity }: { entity: KnowledgeEntity }) {
  const { workspaceId } = useAtlasHost();
  const { tarjeta, renglonesDigest, hoy } = useProjectPanelCard(workspaceId, entity);
  // This has to come after the hooks, which React needs to run in the same order on each render.
  if (!tarjeta) return null;
  // Where the card has a `frente`, the label names it and its objective is shown; otherwise the
  // label is the general one for projects.
  const { frente } = tarjeta;
  const rotulo = frente
    ? traducir('Estado de su watchlist «{{n}}»', { n: frente.nombre ?? '' })
    : traducir('Estado del proyecto');
  return (
    <section className={styles.card}>
      <ObjectiveLine objetivo={frente?.objetivo} color={frenteColors.base} />
      <ProjectStatusLine
        proyecto={tarjeta}
        rotulo={rotulo}
        renglonesDigest={renglonesDigest}
        hoy={hoy}
      />
    </section>
  );
}
