import type { Socket } from 'node:net';
import type { WebSocket } from 'ws';

/** What one socket may cost: next to nothing until somebody has shown who they are, then what open pages need. */
const allowances = {
  stranger: { frame: 64 * 1024, waiting: 1024 * 1024, frames: 100, framesASecond: 20 },
  guest: {
    frame: Number.POSITIVE_INFINITY,
    waiting: 48 * 1024 * 1024,
    frames: 1000,
    framesASecond: 300,
  },
};

/** One socket's way out, and what keeps it from taking more than its share of the server. */
export interface Line {
  send(text: string): void;
  /** From now on it may do what an open page does. */
  welcome(): void;
}

export function openLine(socket: WebSocket, wire: Socket): Line {
  let allowed = allowances.stranger;
  let unread = 0;
  let left = allowed.frames;
  let countedAt = Date.now();

  // A frame is in memory long before it is whole.
  wire.on('data', (bytes) => {
    unread += bytes.length;
    if (unread > allowed.frame) socket.terminate();
  });
  socket.on('message', count);
  // The answers to pings wait for whoever doesn't read them, too.
  socket.on('ping', count);

  function count(): void {
    unread = 0;
    left--;
    hangUpOnTheDeaf();
    if (left < 0 && !socket.isPaused) rest();
  }

  /** Stops reading for a while: whoever sends too much waits, and nothing is lost. */
  function rest(): void {
    const now = Date.now();
    left = Math.min(allowed.frames, left + ((now - countedAt) / 1000) * allowed.framesASecond);
    countedAt = now;
    if (left >= 0) {
      socket.resume();
    } else {
      socket.pause();
      setTimeout(rest, (-left / allowed.framesASecond) * 1000).unref();
    }
  }

  /** What somebody doesn't read stays in this server's memory. */
  function hangUpOnTheDeaf(): void {
    if (socket.bufferedAmount > allowed.waiting) socket.terminate();
  }

  return {
    send(text) {
      hangUpOnTheDeaf();
      socket.send(text);
    },
    welcome() {
      allowed = allowances.guest;
    },
  };
}
