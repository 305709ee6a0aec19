import { backendClient } from '../client';
import type { OAuthProvider } from '../session/types';
import { signInReturnUrl } from './desktopApp';

/**
 * Takes the page to the provider, or, for the desktop app, only answers the address to open in the
 * system's browser.
 */
export async function startOAuth(
  provider: OAuthProvider,
  { enElNavegador = false } = {},
): Promise<{ url?: string | null; error?: unknown }> {
  try {
    const client = await backendClient();
    const { data, error } = await client.auth.signInWithOAuth({
      provider,
      options: {
        redirectTo: signInReturnUrl(enElNavegador),
        skipBrowserRedirect: enElNavegador,
      },
    });
    return { url: data.url, error };
  } catch (error) {
    console.error('[authService] loginWithOAuth error:', error);
    return { error };
  }
}
