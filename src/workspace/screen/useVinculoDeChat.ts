import { useEffect } from 'react';
import {
  leerVinculoDeMensajeria,
  suscribirVinculos,
  tomarVinculoPendiente,
  type VinculoDeMensajeria,
} from '../../backend/messagingLink';
import type { ControlDeDialogos } from './useDialogos';

/** A link from the chat bot's reply opens the settings where the person can send its code. */
export function useVinculoDeChat({ mostrar }: Pick<ControlDeDialogos, 'mostrar'>): void {
  useEffect(() => {
    const abrir = (link: VinculoDeMensajeria | null) => {
      if (link) mostrar('cuenta', { tab: 'messaging', autoVincular: link });
    };
    abrir(leerVinculoDeMensajeria() ?? tomarVinculoPendiente());
    return suscribirVinculos(() => abrir(tomarVinculoPendiente()));
  }, [mostrar]);
}
