import { LayoutTemplate } from 'lucide-react';
import { useState } from 'react';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { ElegirPlantilla } from '../../items/templates';
import { MarcoDeModal } from '../../ui/kit';
import {
  DEFAULT_RECAP_STYLE,
  initialRecapStyle,
  recapStyles,
  rememberRecapStyle,
} from './recapStyles';
import { ESTILOS } from './templates';

/** What summaries can be written like, and which one the next begins with. */
export function TemplatesModal({ onClose }: { onClose: () => void }) {
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  const workspace = userWorkspaces.find(({ id }) => id === selectedWorkspaceId);
  const [style, setStyle] = useState(() => initialRecapStyle(workspace));
  return (
    <MarcoDeModal
      Icono={LayoutTemplate}
      titulo={traducir('Plantillas de resumen')}
      bajada={traducir('El próximo resumen empieza con la que elijas.')}
      conCruz
      onCerrar={onClose}
      pie={{}}
    >
      <ElegirPlantilla
        clase={ESTILOS}
        plantillas={recapStyles(workspace)}
        elegida={style}
        porDefecto={DEFAULT_RECAP_STYLE}
        onElegir={({ id }) => {
          setStyle(id);
          if (workspace) rememberRecapStyle(workspace.id, id);
        }}
      />
    </MarcoDeModal>
  );
}
