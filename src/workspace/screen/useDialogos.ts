import { useMemo, useState } from 'react';
import type { VinculoDeMensajeria } from '../../backend/messagingLink';
import type { WorkspaceRecord } from '../../records/workspace';

/** The dialogs over the sections, each with what it is opened with. */
export interface Dialogos {
  paleta: true;
  /** Settings of the account. */
  cuenta: { tab: string; autoVincular?: VinculoDeMensajeria };
  eliminarCuenta: true;
  miVoz: true;
  /** Settings of the workspace. */
  ajustes: { tab: string; view: string | null };
  eliminarWorkspace: WorkspaceRecord;
  /** The wizard for a new workspace. */
  alta: true;
  compartidos: true;
  dictado: true;
  /** Another time for the reminder of a task. */
  posponer: { id: string; texto: string };
  /** The desktop application, to whoever wants to record in a browser. */
  presentacion: true;
}

export type Dialogo = keyof Dialogos;

export function useDialogos() {
  const [abiertos, setAbiertos] = useState<Partial<Dialogos>>({});
  const actions = useMemo(() => {
    const mostrar = <Cual extends Dialogo>(cual: Cual, con: Dialogos[Cual]) =>
      setAbiertos((open) => ({ ...open, [cual]: con }));
    return {
      mostrar,
      abrirCuenta: (tab = 'profile') => mostrar('cuenta', { tab }),
      abrirModelos: () => mostrar('cuenta', { tab: 'models' }),
      abrirCalendarios: () => mostrar('ajustes', { tab: 'calendar-sync', view: null }),
      presentarApp: () => mostrar('presentacion', true),
      /** For whoever goes elsewhere: nothing happens unseen behind a dialog. */
      cerrarTodos: () => setAbiertos({}),
      cerrar(...cuales: Dialogo[]) {
        setAbiertos((open) => {
          const left = { ...open };
          for (const cual of cuales) delete left[cual];
          return left;
        });
      },
    };
  }, []);
  return { abiertos, ...actions };
}

export type ControlDeDialogos = ReturnType<typeof useDialogos>;
