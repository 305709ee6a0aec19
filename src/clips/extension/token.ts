import { createApiToken } from '../../backend/calls/workspaces';
import { traducir } from '../../i18n';

/** How the browser extension is looked for while somebody installs it. */
export const BUSQUEDA_DE_LA_EXTENSION = {
  cadaMs: 1500,
  /** Looks until the waiting text gives a longer hint. */
  hastaLaPista: 16,
  maximo: 40,
} as const;

/** The token with which the browser extension saves pages to a workspace. */
export async function crearTokenDeClipper(
  workspaceId: string,
  workspaceName: string,
  accessToken: string | null,
): Promise<string> {
  const name = `Web Clipper · ${workspaceName || 'workspace'}`;
  // Servers of other versions call it otherwise.
  const made: { token?: string; api_token?: string; value?: string } | undefined =
    await createApiToken(workspaceId, name, 'clipper', accessToken);
  const token = made?.token || made?.api_token || made?.value;
  if (!token) throw new Error(traducir('El servidor no devolvió el token'));
  return token;
}
