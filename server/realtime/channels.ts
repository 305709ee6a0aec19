/** Carries what the server has to say to everybody who joined a channel. */
export interface Channels {
  broadcast(channel: string, event: string, payload: unknown): void;
  /** Hears every broadcast until the returned function is called. */
  listen(listener: ChannelListener): () => void;
}

export type ChannelListener = (channel: string, event: string, payload: unknown) => void;

export function createChannels(): Channels {
  const listeners = new Set<ChannelListener>();
  return {
    broadcast(channel, event, payload) {
      for (const listener of listeners) listener(channel, event, payload);
    },
    listen(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
}
