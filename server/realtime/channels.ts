/** Carries what is said on a channel to everybody who joined it, on every server process. */
export interface Channels {
  /** `sender` names the one participant who said it, where that was not the server itself. */
  broadcast(channel: string, event: string, payload: unknown, sender?: string): void;
  /** Hears every broadcast until the returned function is called. */
  listen(listener: ChannelListener): () => void;
}

export type ChannelListener = (
  channel: string,
  event: string,
  payload: unknown,
  sender?: string,
) => void;

export interface OpenChannels extends Channels {
  close(): Promise<void>;
}

export function createChannels(): OpenChannels {
  const listeners = new Set<ChannelListener>();
  return {
    broadcast(channel, event, payload, sender) {
      for (const listener of listeners) listener(channel, event, payload, sender);
    },
    listen(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    close: async () => listeners.clear(),
  };
}
