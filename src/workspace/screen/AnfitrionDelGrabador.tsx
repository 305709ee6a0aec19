import { traducir } from '../../i18n';
import { DialogoPendiente } from '../pending/DialogoPendiente';
import type { Grabador } from './useGrabador';

/**
 * The recorder, which stands outside of the sections: it goes on while it is minimised, and while
 * sections and workspaces change.
 */
export function AnfitrionDelGrabador({ grabador }: { grabador: Grabador }) {
  const { wsRec, microfono, cerrar, cerrarMicrofono } = grabador;
  const nombre = traducir('Grabar reuniones');
  return (
    <>
      {wsRec.active && <DialogoPendiente nombre={nombre} onClose={cerrar} />}
      {microfono && <DialogoPendiente nombre={nombre} onClose={cerrarMicrofono} />}
    </>
  );
}
