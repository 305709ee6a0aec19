import { ExternalLink, Folder } from 'lucide-react';
import { memo } from 'react';
import { traducir } from '../../i18n';
import { iconOfArtifact, originOf } from '../../items/artifact';
import { direccionSegura } from '../../platform/safeAddress';
import type { Artifact } from '../../records/artifact';
import type { Document } from '../../records/document';
import { dayOf } from './ClipCard';
import styles from './ClipList.module.css';

interface ArtifactListCardProps {
  artifact: Artifact;
  folder: Document | undefined;
  onOpen: (artifact: Artifact) => void;
}

export const ArtifactListCard = memo(function ArtifactListCard({
  artifact,
  folder,
  onOpen,
}: ArtifactListCardProps) {
  const { etiqueta, color, logo } = originOf(artifact.origen);
  const Icono = iconOfArtifact(artifact.tipo);
  const picture = direccionSegura(logo);
  const address = direccionSegura(artifact.externo_url);
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the name is the button; the rest of the card only makes it larger.
    <article className={styles.card} data-artifact={artifact.id} onClick={() => onOpen(artifact)}>
      <span className={styles.tile} style={{ color }}>
        {picture ? <img src={picture} alt="" width={16} height={16} /> : <Icono size={15} />}
      </span>
      <div className={styles.body}>
        <div className={styles.line}>
          <button type="button" className={styles.title} title={artifact.name}>
            {artifact.name || traducir('Sin título')}
          </button>
          {address && (
            <span className={styles.actions}>
              <a
                href={address}
                target="_blank"
                rel="noopener noreferrer"
                className={styles.action}
                title={traducir('Abrir la conversación')}
                aria-label={traducir('Abrir la conversación')}
                onClick={(event) => event.stopPropagation()}
              >
                <ExternalLink size={14} />
              </a>
            </span>
          )}
          <time className={styles.date}>{dayOf(artifact.created_at)}</time>
        </div>
        <div className={styles.facts}>
          <span>
            <Icono size={11} aria-hidden="true" /> {traducir('Artefacto')}
          </span>
          <span style={{ color }}>{etiqueta}</span>
          <span>v{artifact.version_actual}</span>
          {folder && (
            <span title={traducir('Cuelga de este documento')}>
              <Folder size={11} aria-hidden="true" /> {folder.name || traducir('Sin título')}
            </span>
          )}
        </div>
      </div>
    </article>
  );
});
