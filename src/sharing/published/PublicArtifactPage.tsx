import { useState } from 'react';
import { useParams } from 'react-router';
import { getSharedArtifact } from '../../backend/calls/documents';
import { traducir } from '../../i18n';
import { ArtifactFrame, pageAddress } from '../../items/artifact';
import type { PublishedArtifact } from '../../records/publication';
import styles from './PublicDocumentPage.module.css';
import { PublicBar, PublicPage, useDocumentTitle } from './PublicPage';

/** An artifact as it is now, for anybody with its link. */
export function PublicArtifactPage() {
  const { slug = '' } = useParams();
  return (
    <PublicPage queryKey={['artifact', slug]} read={() => getSharedArtifact(slug)}>
      {/* Another version is another page. */}
      {(artifact) => <Published key={artifact.updated_at} artifact={artifact} />}
    </PublicPage>
  );
}

function Published({ artifact: { name, src } }: { artifact: PublishedArtifact }) {
  const title = name || traducir('Sin título');
  useDocumentTitle(traducir('De otra persona: {{title}}', { title }));
  // What is open goes on as it is: a newer address would begin it anew.
  const [shown] = useState(() => pageAddress(src));
  return (
    <div className={styles.artifact}>
      <PublicBar>
        {/* Without the title: beside the logo, a page called "Iniciar sesión" would pass for ours. */}
        <p>
          {traducir(
            'Esta página la hizo otra persona, no Quorvanelle. No escribas en ella ninguna contraseña.',
          )}
        </p>
      </PublicBar>
      <main>
        <ArtifactFrame src={shown} name={title} />
      </main>
    </div>
  );
}
