import { type Layout, settle } from './layout';

/** So few come to rest in less than a frame or two. */
const QUICK = 120;

/** Brings layouts to rest, one at a time: a newer one takes the place of the one before. */
export function createSettler(onSettled: (layout: Layout) => void) {
  let worker: Worker | null = null;
  const stop = () => {
    worker?.terminate();
    worker = null;
  };
  return {
    stop,
    settle(layout: Layout) {
      stop();
      if (layout.x.length <= QUICK) {
        settle(layout);
        onSettled(layout);
        return;
      }
      worker = new Worker(new URL('./settleWorker.ts', import.meta.url), { type: 'module' });
      worker.onmessage = ({ data }: MessageEvent<Layout>) => {
        stop();
        onSettled(data);
      };
      worker.onerror = (event) => {
        console.error('[Atlas] the layout of the graph:', event.message);
        stop();
        onSettled(layout);
      };
      worker.postMessage(layout);
    },
  };
}
