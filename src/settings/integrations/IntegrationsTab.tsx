import { ChevronRight, Puzzle } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import { IS_NATIVE } from '../../platform/detect';
import type { Herramienta } from '../../records/task';
import { HERRAMIENTAS } from '../../records/taskReadOnly';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import { lazyDialog } from '../../ui/lazyWithReload';
import { AvisoSoloDesdeLaWeb } from '../AvisoSoloDesdeLaWeb';
import styles from './integrations.module.css';
import { NotionImport } from './notion/NotionImport';
import { SyncPanel } from './SyncPanel';
import { TEXTOS } from './texts';

const WebClipperDialog = lazyDialog('WebClipperDialog', () => import('../../clips'));

type View = Herramienta | 'picker' | 'notion';

/** Any word that names nothing else leads to the import. */
const viewAt = (wanted: string | null | undefined): View =>
  wanted && wanted !== 'picker'
    ? (HERRAMIENTAS.find((tool) => tool === wanted) ?? 'notion')
    : 'picker';

interface IntegrationsTabProps {
  workspace: { id: string; name: string };
  /** The tool that it opens with, if not with the choice of one. */
  initialView: string | null | undefined;
  /** Nothing may close the dialog or leave the tab meanwhile. */
  onBlockChange: (isBlocked: boolean) => void;
}

/** The outside tools that a workspace can be connected to. */
export function IntegrationsTab({ workspace, initialView, onBlockChange }: IntegrationsTabProps) {
  const [view, setView] = useState(viewAt(initialView));
  const [isClipperOpen, setClipperOpen] = useState(false);
  const { id: workspaceId, name } = workspace;
  const toPicker = () => setView('picker');
  if (IS_NATIVE) {
    return (
      <div className={styles.tab}>
        <AvisoSoloDesdeLaWeb que={traducir('Las integraciones se configuran desde la web')} />
      </div>
    );
  }
  return (
    <div className={styles.tab}>
      {view === 'notion' && (
        <NotionImport workspaceId={workspaceId} onBlockChange={onBlockChange} onVolver={toPicker} />
      )}
      {view !== 'notion' && view !== 'picker' && (
        <SyncPanel key={view} herramienta={view} workspaceId={workspaceId} onVolver={toPicker} />
      )}
      {view === 'picker' && (
        <>
          <h3>{traducir('Sincronización de herramientas')}</h3>
          {HERRAMIENTAS.map((tool) => (
            <Card
              key={tool}
              icon={<MarcaDeHerramienta herramienta={tool} size={22} />}
              name={nombreDeHerramienta(tool)}
              onOpen={() => setView(tool)}
            >
              {TEXTOS[tool].resumen}
            </Card>
          ))}
          <h3>{traducir('Navegador')}</h3>
          <Card
            icon={<Puzzle size={22} aria-hidden="true" />}
            name="Web Clipper"
            onOpen={() => setClipperOpen(true)}
          >
            {traducir(
              'Guardá cualquier página en este workspace desde la barra de Chrome: se limpia, se resume y se archiva sola.',
            )}
          </Card>
        </>
      )}
      {isClipperOpen && (
        <WebClipperDialog
          isOpen
          workspaceId={workspaceId}
          workspaceName={name}
          onClose={() => setClipperOpen(false)}
        />
      )}
    </div>
  );
}

interface CardProps {
  icon: ReactNode;
  name: string;
  onOpen: () => void;
  children: ReactNode;
}

const Card = ({ icon, name, onOpen, children }: CardProps) => (
  <button type="button" className={styles.tool} onClick={onOpen}>
    {icon}
    <span>
      <strong>{name}</strong>
      {children}
    </span>
    <ChevronRight size={16} aria-hidden="true" />
  </button>
);
