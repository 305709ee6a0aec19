import { backendClient } from '../backend/client';
import type { TokenPair } from '../backend/session';
import type { MailedHash } from './readCallback';

/**
 * Sign-in steps that the backend's own library performs. Each answers the pair of tokens that
 * `handleOAuthCallback` exchanges for the application's session.
 */

export async function exchangeCode(code: string): Promise<TokenPair | null> {
  const client = await backendClient();
  const { data, error } = await client.auth.exchangeCodeForSession(code);
  if (error) throw error;
  return data.session;
}

export async function redeemMailedHash({
  token_hash,
  type,
}: MailedHash): Promise<TokenPair | null> {
  const client = await backendClient();
  const { data, error } = await client.auth.verifyOtp({ token_hash, type: type as 'magiclink' });
  if (error) throw error;
  return data.session;
}

export async function storedClientTokens(): Promise<TokenPair | null> {
  const client = await backendClient();
  return (await client.auth.getSession()).data.session;
}
