import { ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import { IS_NATIVE } from '../../platform/detect';
import type { Herramienta } from '../../records/task';
import { HERRAMIENTAS } from '../../records/taskReadOnly';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import { AvisoSoloDesdeLaWeb } from '../AvisoSoloDesdeLaWeb';
import styles from './integrations.module.css';
import { SyncPanel } from './SyncPanel';
import { TEXTOS } from './texts';

interface IntegrationsTabProps {
  workspaceId: string;
  /** The tool that it opens with; any other word is the choice of one. */
  initialView: string | null | undefined;
}

/** The outside tools that a workspace can be connected to. */
export function IntegrationsTab({ workspaceId, initialView }: IntegrationsTabProps) {
  const [view, setView] = useState<Herramienta | null>(
    HERRAMIENTAS.find((tool) => tool === initialView) ?? null,
  );
  if (IS_NATIVE) {
    return (
      <div className={styles.tab}>
        <AvisoSoloDesdeLaWeb que={traducir('Las integraciones se configuran desde la web')} />
      </div>
    );
  }
  return (
    <div className={styles.tab}>
      {view ? (
        <SyncPanel
          key={view}
          {...{ herramienta: view, workspaceId }}
          onVolver={() => setView(null)}
        />
      ) : (
        <>
          <h3>{traducir('Sincronización de herramientas')}</h3>
          {HERRAMIENTAS.map((tool) => (
            <button key={tool} type="button" className={styles.tool} onClick={() => setView(tool)}>
              <MarcaDeHerramienta herramienta={tool} size={22} />
              <span>
                <strong>{nombreDeHerramienta(tool)}</strong>
                {TEXTOS[tool].resumen}
              </span>
              <ChevronRight size={16} aria-hidden="true" />
            </button>
          ))}
        </>
      )}
    </div>
  );
}
