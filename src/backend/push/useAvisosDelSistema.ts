import { useEffect, useState } from 'react';
import type { Token } from '../calls/request';
import { type EstadoDeAvisos, estadoPermisoAvisos } from './permission';
import { registrarPush } from './registration';
import { esEscritorio, probarAvisosDeEscritorio, ultimaPruebaDeAvisos } from './systemNotices';

const ESTADO_POR_PRUEBA: Record<string, EstadoDeAvisos | undefined> = {
  ok: 'granted',
  bloqueado: 'denied',
  pendiente: 'pendiente',
  'sin-soporte': 'sin-soporte',
};

/** Whether this device lets notices through, and how to ask for it. */
export function useAvisosDelSistema({ getToken }: { getToken: () => Token }) {
  const [escritorio] = useState(esEscritorio);
  const [estado, setEstado] = useState<EstadoDeAvisos | null>(null);
  const [pidiendo, setPidiendo] = useState(false);

  useEffect(() => {
    if (escritorio) {
      setEstado(ESTADO_POR_PRUEBA[ultimaPruebaDeAvisos() ?? ''] ?? 'prompt');
      return;
    }
    let isGone = false;
    void estadoPermisoAvisos().then((read) => !isGone && setEstado(read));
    return () => {
      isGone = true;
    };
  }, [escritorio]);

  async function activar() {
    setPidiendo(true);
    if (escritorio) {
      setEstado(ESTADO_POR_PRUEBA[await probarAvisosDeEscritorio()] ?? 'prompt');
    } else {
      await registrarPush(getToken(), { pedirPermiso: true });
      setEstado(await estadoPermisoAvisos());
    }
    setPidiendo(false);
  }
  return { estado, pidiendo, activar, escritorio };
}
