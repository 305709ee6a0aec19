import { estadoDeIdentidad, urlDeConexion } from '../../backend/calls/outsideTools';
import type { Token } from '../../backend/calls/request';
import { abrirConexionOAuth, type ConnectionOutcome } from '../../backend/connectionPopup';
import { traducir } from '../../i18n';
import type { Herramienta } from '../../records/task';
import { textoDeError } from '../../ui/textoDeError';

type Resultado = Pick<ConnectionOutcome, 'ok' | 'error'>;

/** Connects the user's own account of a tool. It answers once, however they come back. */
export function conectarIdentidad(
  herramienta: Herramienta,
  workspaceId: string,
  token: Token,
): Promise<Resultado> {
  const asked = { proposito: 'identidad' } as const;
  const connection = urlDeConexion[herramienta](workspaceId, token, asked);
  return new Promise((resolve, reject) => {
    const look = () => void comprobar(herramienta, token).then(resolve);
    abrirConexionOAuth({
      proveedor: herramienta,
      url: connection.then(({ url }) => url),
      alTerminar: (outcome) => (outcome.sinRespuesta ? look() : resolve(outcome)),
      alVolver: look,
    }).catch(reject);
  });
}

async function comprobar(herramienta: Herramienta, token: Token): Promise<Resultado> {
  try {
    const { conectada, caida } = await estadoDeIdentidad(herramienta, token);
    if (conectada) return { ok: true, error: null };
    return {
      ok: false,
      error: caida
        ? traducir('la conexión quedó vencida, volvé a autorizarla')
        : traducir('no se completó la autorización'),
    };
  } catch (error) {
    return { ok: false, error: textoDeError(error, traducir('no se pudo verificar la conexión')) };
  }
}
