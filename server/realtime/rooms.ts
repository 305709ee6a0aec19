import type { HeldRight } from './rights';

/** One participant of one channel: a page joins each of its channels separately. */
export interface Member {
  id: string;
  channel: string;
  /** What the client calls this join; a channel left and joined again has another one. */
  joinRef: string;
  token: string | null;
  right: HeldRight;
  wants: { itself: boolean; receipts: boolean; presence: boolean };
  presenceKey: string;
  tell(text: string): void;
  /** Ends the join, with a farewell where this side ends it. */
  leave(farewell?: 'phx_error' | 'phx_close'): void;
}

/** Who of this server process is on which channel. */
export interface Rooms {
  enter(member: Member): void;
  leave(member: Member): void;
  in(channel: string): Iterable<Member>;
  everybody(): Member[];
}

export function createRooms(): Rooms {
  const rooms = new Map<string, Set<Member>>();
  return {
    enter(member) {
      const room = rooms.get(member.channel);
      if (room) room.add(member);
      else rooms.set(member.channel, new Set([member]));
    },
    leave(member) {
      const room = rooms.get(member.channel);
      room?.delete(member);
      if (room?.size === 0) rooms.delete(member.channel);
    },
    in: (channel) => rooms.get(channel) ?? [],
    everybody: () => [...rooms.values()].flatMap((room) => [...room]),
  };
}
