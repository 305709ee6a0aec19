import { useEffect, useState } from 'react';
import { listarTablerosPromovidos } from '../../backend/calls/boards';
import {
  alternarPorDefecto,
  type CambioDeLugar,
  cambiarLugar,
  desconectarCuenta,
  estaConfigurada,
  sincronizar,
  urlDeConexion,
} from '../../backend/calls/outsideTools';
import { abrirConexionOAuth, type ConnectionOutcome } from '../../backend/connectionPopup';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import type { CuentaExterna, LugarExterno } from '../../records/outsideTools';
import type { Herramienta } from '../../records/task';
import { useCuentasExternas } from '../../taskPieces/outside/useHerramientas';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import { textoDeError } from '../../ui/textoDeError';
import { conLugar, conPorDefecto, resultadoDe } from './sync';

export interface Sincronizacion {
  herramienta: Herramienta;
  cuentas: readonly CuentaExterna[];
  cargando: boolean;
  conectando: boolean;
  sincronizando: boolean;
  error: string | null;
  mensaje: string | null;
  conectar: () => Promise<void>;
  desconectar: (cuenta: CuentaExterna) => Promise<void>;
  /** Shows at once, and what the server has when that fails. */
  cambiar: (lugar: LugarExterno, cambio: CambioDeLugar) => Promise<void>;
  alternarDefecto: (lugar: LugarExterno) => Promise<void>;
  sincronizarAhora: () => Promise<void>;
}

/** How a workspace is connected to ClickUp or Jira, and everything that can be done about it. */
export function useSincronizacion(herramienta: Herramienta, workspaceId: string): Sincronizacion {
  const { getToken } = useAuth();
  const {
    cuentas,
    isPending,
    error: unread,
    refetch,
    change,
  } = useCuentasExternas(herramienta, workspaceId);
  const [doing, setDoing] = useState<'conectando' | 'sincronizando' | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [mensaje, setMensaje] = useState<string | null>(null);
  const nombre = nombreDeHerramienta(herramienta);

  // The person may come back from the tool, where something changed.
  useEffect(() => {
    const look = () => void refetch();
    look();
    window.addEventListener('focus', look);
    return () => window.removeEventListener('focus', look);
  }, [refetch]);

  const tell = () => {
    // One place takes the new tasks of both tools.
    eventBus.emit('clickup:config-changed', { workspaceId });
    eventBus.emit('jira:config-changed', { workspaceId });
  };
  const fail = (failure: unknown, otherwise: string) => setError(textoDeError(failure, otherwise));
  const matchQuietly = () =>
    sincronizar[herramienta](workspaceId, getToken(), { catalogo: true }).catch(() => {});

  const save = async (
    show: (accounts: readonly CuentaExterna[]) => CuentaExterna[],
    work: () => Promise<unknown>,
  ) => {
    try {
      await change({ apply: show, save: work });
      tell();
      return true;
    } catch (failure) {
      fail(failure, traducir('No se pudo guardar el cambio.'));
      await refetch();
      return false;
    }
  };

  const finish = async ({ ok, error: reason, sinRespuesta }: ConnectionOutcome) => {
    setDoing(null);
    if (!ok) {
      if (!sinRespuesta) setError(`${nombre}: ${traducir(reason ?? 'error')}`);
      await refetch();
      return;
    }
    tell();
    setMensaje(await avisoDeTableros(workspaceId, nombre, getToken()));
    await matchQuietly();
    await refetch();
  };

  return {
    herramienta,
    cuentas,
    mensaje,
    cargando: isPending,
    conectando: doing === 'conectando',
    sincronizando: doing === 'sincronizando',
    error: error ?? (unread && textoDeError(unread, traducir('No se pudo leer la conexión.'))),
    async conectar() {
      setError(null);
      setDoing('conectando');
      const addressOf = async () => {
        if (!(await estaConfigurada(herramienta, getToken()))) {
          throw new Error(
            traducir('La integración con {{nombre}} no está configurada todavía.', { nombre }),
          );
        }
        return (await urlDeConexion[herramienta](workspaceId, getToken())).url;
      };
      try {
        await abrirConexionOAuth({
          proveedor: herramienta,
          url: addressOf(),
          alTerminar: (outcome) => void finish(outcome),
          alVolver() {
            setDoing((now) => (now === 'conectando' ? null : now));
            void refetch();
          },
        });
      } catch (failure) {
        fail(failure, traducir('No se pudo iniciar la conexión'));
        setDoing(null);
      }
    },
    async desconectar({ id }) {
      await save(
        (accounts) => accounts.filter((account) => account.id !== id),
        () => desconectarCuenta(id, getToken()),
      );
    },
    async cambiar({ id }, cambio) {
      const isSaved = await save(
        (accounts) => conLugar(accounts, id, cambio),
        () => cambiarLugar(id, cambio, getToken()),
      );
      if (!isSaved || !(cambio.sync_enabled || cambio.scope)) return;
      await matchQuietly();
      await refetch();
    },
    async alternarDefecto({ id }) {
      await save(
        (accounts) => conPorDefecto(accounts, id),
        () => alternarPorDefecto(id, getToken()),
      );
    },
    async sincronizarAhora() {
      setDoing('sincronizando');
      setMensaje(null);
      setError(null);
      try {
        const options = { catalogo: true };
        const reply = await sincronizar[herramienta](workspaceId, getToken(), options);
        const result = resultadoDe(reply?.stats, herramienta);
        setMensaje(result.mensaje);
        setError(result.error);
        await refetch();
        sendWindowEvent(`${herramienta}-sync-complete`, undefined);
      } catch (failure) {
        fail(failure, traducir('No se pudo sincronizar.'));
      }
      setDoing(null);
    },
  };
}

/** Guests of boards will see what the tool brings. */
async function avisoDeTableros(
  workspaceId: string,
  nombre: string,
  token: string | null,
): Promise<string | null> {
  try {
    const boards = await listarTablerosPromovidos(workspaceId, token);
    const n = boards.filter(({ colaboradores }) => colaboradores > 0).length;
    if (n === 0) return null;
    return traducir(
      'Tenés {{n}} tablero(s) compartido(s): si entran tareas de {{nombre}}, tus invitados las van a ver, pero no editarlas con tu cuenta. Arriba de cada tablero te lo vamos a recordar.',
      { n, nombre },
    );
  } catch {
    return null;
  }
}
