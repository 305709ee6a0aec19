import type { Channels } from './channels';

/** Nobody may join it: the server's processes tell each other here what a person's page was handed. */
const CHANNEL = 'receipts';
const PATIENCE = 1500;

/** Whether some page was told the news with this id, on whichever process it is. */
export function heardOn(channels: Channels, id: string): Promise<boolean> {
  return new Promise((resolve) => {
    const stop = channels.listen((channel, event) => {
      if (channel === CHANNEL && event === id) done(true);
    });
    const timer = setTimeout(() => done(false), PATIENCE);
    function done(heard: boolean) {
      clearTimeout(timer);
      stop();
      resolve(heard);
    }
  });
}

/** Says that a page of this process was told something that has an id of its own. */
export function confirm(channels: Channels, channel: string, payload: unknown): void {
  const { id } = Object(payload) as { id?: unknown };
  if (channel.startsWith('user-notify-') && typeof id === 'string') {
    channels.broadcast(CHANNEL, id, null);
  }
}
