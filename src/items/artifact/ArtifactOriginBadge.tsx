import { traducir } from '../../i18n';
import { direccionSegura } from '../../platform/safeAddress';
import styles from './ArtifactView.module.css';
import { originOf } from './looks';

interface ArtifactOriginBadgeProps {
  origen: string;
  /** The conversation that it came out of. */
  href?: string | null | undefined;
}

export function ArtifactOriginBadge({ origen, href }: ArtifactOriginBadgeProps) {
  const { etiqueta, color, logo } = originOf(origen);
  const address = direccionSegura(href);
  const picture = direccionSegura(logo);
  const badge = (
    <>
      {picture ? (
        <img src={picture} alt="" width={12} height={12} referrerPolicy="no-referrer" />
      ) : (
        <i style={{ background: color }} aria-hidden="true" />
      )}
      {etiqueta}
    </>
  );
  if (!address) return <span className={styles.origin}>{badge}</span>;
  return (
    <a
      className={styles.origin}
      href={address}
      target="_blank"
      rel="noopener noreferrer"
      title={traducir('Abrir la conversación')}
    >
      {badge}
    </a>
  );
}
