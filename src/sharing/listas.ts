import { useQuery } from '@tanstack/react-query';
import {
  listarCompartidoConmigo,
  listarPendientes,
  listarPersonasConLasQueComparto,
  listarVinculosDelAtlas,
} from '../backend/calls/sharing';
import { useAuth } from '../backend/session';
import type {
  CompartidoConmigo,
  InvitacionPendiente,
  PersonaConLaQueComparto,
  VinculosDelAtlas,
} from '../records/sharing';

/** What the sharing center, the counters and the invitations read, each once for the whole page. */
interface Listas {
  personas: PersonaConLaQueComparto[];
  conmigo: CompartidoConmigo[];
  pendientes: InvitacionPendiente;
  atlas: VinculosDelAtlas;
}

const LECTURAS: {
  [Lista in keyof Listas]: (token: string | null) => Promise<Listas[Lista]>;
} = {
  personas: listarPersonasConLasQueComparto,
  conmigo: listarCompartidoConmigo,
  pendientes: listarPendientes,
  atlas: listarVinculosDelAtlas,
};

/** The key of all of them. */
export const COMPARTIDOS = ['compartidos'];

export const claveDeLista = (lista: keyof Listas) => [...COMPARTIDOS, lista];

/** For `useQuery`, with whatever else the caller wants of it. */
export function useLectura<Lista extends keyof Listas>(lista: Lista) {
  const { getToken } = useAuth();
  const read: (token: string | null) => Promise<Listas[Lista]> = LECTURAS[lista];
  return { queryKey: claveDeLista(lista), queryFn: () => read(getToken()) };
}

/** A list of the sharing center: read anew each time that its tab is entered. */
export const useListado = <Lista extends keyof Listas>(lista: Lista) =>
  useQuery<Listas[Lista]>({ ...useLectura(lista), staleTime: 0 });
