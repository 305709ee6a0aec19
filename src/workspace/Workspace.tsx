import { Suspense } from 'react';
import { useWorkspace } from '../backend/workspace';
import { afterWhatComesFirst } from '../platform/firstScreen';
import { lazyExport } from '../ui/lazyWithReload';
import { useMenusAlPasar } from './chrome';
import { AnfitrionDelGrabador, GrabacionEnOtroDispositivo } from './screen/AnfitrionDelGrabador';
import { Avisos } from './screen/Avisos';
import { CargandoWorkspace } from './screen/CargandoWorkspace';
import { Dialogos } from './screen/Dialogos';
import { Marco } from './screen/Marco';
import { Secciones } from './screen/Secciones';
import { usePantalla } from './screen/usePantalla';
import { useServicios } from './screen/useServicios';

/** They need the whole list of documents, which may be long. */
const Referencias = lazyExport('WorkspaceReferences', async () => {
  await afterWhatComesFirst();
  return import('../editor/schema/WorkspaceReferences');
});

/** The screen in which a signed-in person works. */
export default function Workspace() {
  const { dataLoading, workspaceData } = useWorkspace();
  const pantalla = usePantalla();
  const menus = useMenusAlPasar();
  useServicios(pantalla, menus.cerrar);
  const { active, recording } = pantalla.grabador.wsRec;
  return (
    <>
      <Marco pantalla={pantalla} menus={menus}>
        <Secciones pantalla={pantalla} />
      </Marco>
      <AnfitrionDelGrabador grabador={pantalla.grabador} />
      <GrabacionEnOtroDispositivo />
      <Dialogos pantalla={pantalla} />
      <Avisos pantalla={pantalla} />
      <Suspense>
        {/* What is read with the workspace needs no second reading. */}
        <Referencias workspaceId={workspaceData && pantalla.workspaceId} />
      </Suspense>
      {dataLoading && <CargandoWorkspace grabando={active && recording} />}
    </>
  );
}
