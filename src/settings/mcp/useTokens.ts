import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { createApiToken, listApiTokens, revokeApiToken } from '../../backend/calls/workspaces';
import { showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { ApiToken } from '../../records/apiToken';
import { textoDeError } from '../../ui/textoDeError';
import type { McpConnectorGuide } from './guides';

/** The person's tokens in a workspace. A new one is known whole until the panel closes, and never again. */
export function useTokens(workspaceId: string) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const key = ['api tokens', workspaceId];
  const [fresh, setFresh] = useState<(ApiToken & { token: string }) | null>(null);
  /** The id of the guide or of the token that a new one is being made for. */
  const [making, setMaking] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);
  const list = useQuery({
    queryKey: key,
    staleTime: 0,
    queryFn: () => listApiTokens(workspaceId, null, getToken()),
  });
  const show = (change: (tokens: ApiToken[]) => ApiToken[]) =>
    void showInReading<ApiToken[]>(client, key, (tokens = []) => change(tokens));

  async function make(forWhat: string, otherwise: string, work: () => Promise<void>) {
    setMaking(forWhat);
    setError(null);
    try {
      await work();
    } catch (failure) {
      setError(textoDeError(failure, otherwise));
      // Of several steps some may have been done.
      void list.refetch();
    } finally {
      setMaking(null);
    }
  }

  async function create(name: string, type: ApiToken['token_type']) {
    const made = await createApiToken(workspaceId, name, type, getToken());
    if (!made) throw new Error(traducir('El servidor no devolvió el token'));
    const { token: _, ...listed } = made;
    show((tokens) => [listed, ...tokens]);
    setFresh(made);
  }

  async function revocar({ id }: ApiToken) {
    await revokeApiToken(id, getToken());
    show((tokens) => tokens.filter((token) => token.id !== id));
    setFresh((token) => (token?.id === id ? null : token));
  }

  return {
    ...list,
    tokens: list.data ?? [],
    fresh,
    making,
    error,
    revocar,
    generar: ({ id, nombre }: McpConnectorGuide) =>
      make(id, traducir('No se pudo crear el token'), () => create(nombre, 'mcp')),
    /** The old one ends first: whoever asks for this may have lost it. */
    regenerar: (token: ApiToken) =>
      make(token.id, traducir('No se pudo regenerar el token'), async () => {
        await revocar(token);
        await create(token.name, token.token_type);
      }),
  };
}

export type Tokens = ReturnType<typeof useTokens>;
