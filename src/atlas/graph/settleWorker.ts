import { type Layout, settle } from './layout';

/** Thousands of nodes push each other: whoever types meanwhile must not notice. */
self.onmessage = ({ data: layout }: MessageEvent<Layout>) => {
  settle(layout);
  self.postMessage(layout);
};
