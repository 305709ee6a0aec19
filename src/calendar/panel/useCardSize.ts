import { useQuery, useQueryClient } from '@tanstack/react-query';
import { getWorkspacePrefs, setWorkspacePrefs } from '../../backend/calls/workspaces';
import { showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { useCambioRapido } from '../../ui/kit';
import {
  type CardSizes,
  conTamano,
  limpiarTamanos,
  type TamanoDeTarjeta,
  type TarjetaDeCalendario,
} from '../cardSizes';

const FRESH_MS = 10 * 60_000;

/** How large the person wants a card in this workspace, and how that changes. */
export function useCardSize(
  tarjeta: TarjetaDeCalendario,
  workspaceId: string | null,
): [TamanoDeTarjeta, (tamano: TamanoDeTarjeta) => void] {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const cambiar = useCambioRapido<CardSizes>();
  const queryKey = ['tamanos-de-tarjetas', workspaceId];
  const { data: sizes = {} } = useQuery({
    queryKey,
    queryFn: async () => {
      const prefs = await getWorkspacePrefs(workspaceId ?? '', getToken());
      return limpiarTamanos(prefs?.tamanosDeTarjetas);
    },
    enabled: workspaceId !== null,
    staleTime: FRESH_MS,
  });
  const change = (tamano: TamanoDeTarjeta) =>
    void cambiar('tamanos', {
      from: sizes,
      to: conTamano(sizes, tarjeta, tamano),
      show: (next) => void showInReading(client, queryKey, next),
      save: async (tamanosDeTarjetas) =>
        workspaceId && setWorkspacePrefs(workspaceId, { tamanosDeTarjetas }, getToken()),
    });
  return [sizes[tarjeta] ?? 'normal', change];
}
