/** Carries what is said on a channel to everybody who joined it, on every server process. */
export interface Channels {
  /** `sender` names the one participant who said it, where that was not the server itself. */
  broadcast(channel: string, event: string, payload: unknown, sender?: string): void;
  /** Hears every broadcast until the returned function is called. */
  listen(listener: ChannelListener): () => void;
  /** Hears what this very process says: what is to follow from it once, and not once in each process. */
  listenHere(listener: ChannelListener): () => void;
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
  const listen: Channels['listen'] = (listener) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  };
  return {
    broadcast(channel, event, payload, sender) {
      for (const listener of listeners) listener(channel, event, payload, sender);
    },
    listen,
    listenHere: listen,
    close: async () => listeners.clear(),
  };
}
