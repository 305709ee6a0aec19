import { createChannels, type OpenChannels } from './channels';

/** Alone on the embedded database, a process talks to itself; on a shared one, to all its fellows. */
export async function openChannels(databaseUrl: string | null): Promise<OpenChannels> {
  if (!databaseUrl) return createChannels();
  return (await import('./sharedChannels')).openSharedChannels(databaseUrl);
}
