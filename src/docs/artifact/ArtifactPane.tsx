/*
 * Shows one artifact in a docs tab, with its title bar, breadcrumbs and three inner tabs for the
 * look, the code and the versions. The outer component reads the artifact and picks between
 * editor, notice and waiting screen; the editor then works from a detail that is sure to be there.
 * The address of the shown version feeds both the view and the code, and the view reports back
 * what it loaded, which makes the button for opening it apart possible. Write access decides
 * whether renaming, publishing, restoring and the menu are offered.
 */
import { Ellipsis, ExternalLink, Globe, RefreshCw } from 'lucide-react';
import { useState } from 'react';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { ArtifactOriginBadge, ArtifactView, originOf } from '../../items/artifact';
import { EditableTitleBar, useTitleEditing } from '../../items/header';
import { itemEliminar } from '../../items/menu';
import { ShareArtifactModal } from '../../items/share';
import { direccionSegura } from '../../platform/safeAddress';
import { type ArtifactDetail, shownVersion } from '../../records/artifact';
import { IconButton } from '../../ui/Button';
import {
  type Ancla,
  BarraDePestanas,
  EstadoVacio,
  MenuDeOpciones,
  NoSePudoLeer,
} from '../../ui/kit';
import { useDocsActions, useDocsHost } from '../contexts';
import { DocsBreadcrumbs } from '../document/DocsBreadcrumbs';
import { PaneReading } from '../panes/PaneNotice';
import type { DocTab } from '../tabs/rules';
import styles from './ArtifactPane.module.css';
import { CodePane } from './CodePane';
import { useArtifact } from './useArtifact';
import { VersionsPane } from './VersionsPane';

/** An artifact in its tab: as it looks, as it is written, and as it was before. */
export function ArtifactPane({ tab }: { tab: DocTab }) {
  const opened = useArtifact(Number(tab.id));
  // The detail is looked at first, so an artifact already read stays on screen even if an error is
  // reported beside it.
  if (opened.detail) return <ArtifactEditor {...opened} detail={opened.detail} />;
  if (opened.isGone)
    return <EstadoVacio title={traducir('Ese artefacto no existe o ya no está.')} />;
  // Comes after the check for a missing artifact, since trying again is offered only for a failed
  // read.
  if (opened.error) {
    const texto = traducir('No se pudo abrir ese artefacto.');
    return <NoSePudoLeer grande error={opened.error} onReintentar={opened.again} texto={texto} />;
  }
  return <PaneReading />;
}

/**
 * Takes what useArtifact returns but makes the detail required, which spares the editor a null
 * check.
 */
type ArtifactEditorProps = Omit<ReturnType<typeof useArtifact>, 'detail'> & {
  detail: ArtifactDetail;
};

function ArtifactEditor({ detail, restore, follow }: ArtifactEditorProps) {
  const { artifact, versiones: versions } = detail;
  const { workspaceId, canWrite } = useDocsHost();
  const { rename, show } = useDocsActions();
  const { getToken } = useAuth();
  // A successful restore from the versions tab sets this back to "vista", so the person sees the
  // result; a failed one leaves them on the list.
  const [tab, setTab] = useState<'vista' | 'codigo' | 'versiones'>('vista');
  // Keeps the address that the view loaded together with the version's url it was loaded for, so
  // that one left from another version can be told apart.
  const [seen, setSeen] = useState({ url: '', address: '' });
  const [isSharing, setSharing] = useState(false);
  // Holds the button's rectangle from the moment of the click, which is also what marks the menu
  // as open; null is closed.
  const [menu, setMenu] = useState<Ancla | null>(null);
  // The const assertion keeps the type as the literal "artifact" instead of any string. The same
  // object serves renaming, the breadcrumbs and removal.
  const item = { type: 'artifact', id: artifact.id, name: artifact.name } as const;
  // Editing starts from the stored name, not from the "Sin título" shown for an empty one. The
  // result reaches the title bar only with write access.
  const title = useTitleEditing(artifact.name, (name) => rename(item, name));

  // A detail without a shown version gives an empty url, so the view and the code get a string
  // either way.
  const url = shownVersion(detail)?.url ?? '';
  const name = artifact.name || traducir('Sin título');
  const origen = originOf(artifact.origen).etiqueta;
  // Both are needed: with externo_seguir set but no externo_url, the bar doesn't say that it
  // updates by itself. The menu entry uses this too, for its label and for the value it switches
  // to.
  const isFollowed = Boolean(artifact.externo_url && artifact.externo_seguir);
  // After a restore the url changes from one version's to another's, and the address seen for the
  // old one no longer matches. The button for opening apart then goes away until the view, made
  // anew by its key, reports its own address.
  const address = seen.url === url ? direccionSegura(seen.address) : null;
  return (
    <>
      <EditableTitleBar
        {...(canWrite ? title : {})}
        title={name}
        additionalControls={
          <>
            <ArtifactOriginBadge origen={artifact.origen} href={artifact.externo_url} />
            <span className={styles.facts} data-words="">
              {artifact.tipo} · v{artifact.version_actual}
              {isFollowed && ` · ${traducir('se actualiza solo')}`}
            </span>
            {address && (
              <IconButton
                size="sm"
                label={traducir('Abrir aparte')}
                onClick={() => window.open(address, '_blank', 'noopener,noreferrer')}
              >
                <ExternalLink size={15} />
              </IconButton>
            )}
            {canWrite && (
              <>
                <IconButton
                  size="sm"
                  label={traducir('Publicar artefacto')}
                  onClick={() => setSharing(true)}
                >
                  <Globe size={15} />
                </IconButton>
                <IconButton
                  size="sm"
                  label={traducir('Más acciones')}
                  aria-haspopup="menu"
                  onClick={({ currentTarget }) => setMenu(currentTarget.getBoundingClientRect())}
                >
                  <Ellipsis size={15} />
                </IconButton>
              </>
            )}
          </>
        }
      />
      <DocsBreadcrumbs item={item} parent={artifact.document_id} canMove={canWrite} />
      <div className={styles.tabs}>
        <BarraDePestanas
          tabs={[
            { key: 'vista', label: traducir('Vista') },
            { key: 'codigo', label: traducir('Código') },
            { key: 'versiones', label: traducir('Versiones'), count: versions.length },
          ]}
          value={tab}
          onChange={setTab}
        />
      </div>
      {/* What somebody did in it is still there when they come back from its code. */}
      <div className={styles.pane} hidden={tab !== 'vista'}>
        <ArtifactView
          key={url}
          url={url}
          workspaceId={workspaceId}
          getToken={getToken}
          name={name}
          onSrc={(shown) => setSeen({ url, address: shown })}
        />
      </div>
      {tab === 'codigo' && <CodePane url={url} workspaceId={workspaceId} />}
      {tab === 'versiones' && (
        <VersionsPane
          versions={versions}
          current={artifact.version_actual}
          onRestore={canWrite ? async (n) => (await restore(n)) && setTab('vista') : undefined}
        />
      )}
      {menu && (
        <MenuDeOpciones
          forma="lista"
          etiqueta={traducir('Más acciones')}
          ancla={menu}
          onCerrar={() => setMenu(null)}
          acciones={[
            artifact.externo_url
              ? {
                  key: 'seguir',
                  Icono: RefreshCw,
                  grupo: 'editar',
                  label: isFollowed
                    ? traducir('No actualizar solo desde {{origen}}', { origen })
                    : traducir('Actualizar solo desde {{origen}}', { origen }),
                  // Asks for the opposite of what is shown: a followed artifact stops being
                  // followed, another starts. The entry exists only where there is an external
                  // address to follow.
                  onClick: () => void follow(!isFollowed),
                }
              : null,
            itemEliminar({ alEliminar: () => show({ what: 'remove', items: [item] }) }),
          ]}
        />
      )}
      {isSharing && (
        <ShareArtifactModal
          artifactId={artifact.id}
          artifactName={name}
          onClose={() => setSharing(false)}
        />
      )}
    </>
  );
}
