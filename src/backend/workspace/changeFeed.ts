import type { RealtimeChannel } from '@supabase/supabase-js';
import { ANNOUNCED_TABLES } from '../../records/kinds';
import { backendClient } from '../client';
import { sendWindowEvent } from '../windowEvents';
import { changeCollector } from './changeCollector';

let lastStep: Promise<unknown> = Promise.resolve();

/**
 * The client drops channels by name, so a channel must be gone before the next of the same name
 * is made.
 */
function inTurn(step: () => Promise<unknown>) {
  lastStep = lastStep.then(step).catch((error) => {
    console.warn('[Realtime] subscription issue:', error);
  });
}

/** Workspaces whose feed broke off. The next one may be joined with another token. */
const behind = new Set<string>();

/** A join may be on its way for longer than the first reading was. */
const SLACK_MS = 2_000;

/** Since when this page may have lists of a workspace that it doesn't hear. */
const unheardSince = new Map<string, number>();

function noteUnheard(workspaceId: string) {
  if (!unheardSince.has(workspaceId)) unheardSince.set(workspaceId, Date.now() - SLACK_MS);
}

/** For when nobody knows what has changed. */
export function tellAllChanged(workspaceId: string, receive = changeCollector(workspaceId)): void {
  for (const tabla of ANNOUNCED_TABLES) receive({ tabla });
}

/**
 * Listens to what others change in a workspace. Returns the function that leaves. Every break may mean
 * that the workspace is gone, or no longer for this person.
 */
export function joinWorkspaceFeed(
  workspaceId: string,
  token: string | null,
  onBreak: () => void,
): () => void {
  const name = `ws-cambios-${workspaceId}`;
  const receive = changeCollector(workspaceId);
  let channel: RealtimeChannel | null = null;
  let left = false;
  noteUnheard(workspaceId);

  /** Nobody knows since when a broken feed was silent. */
  function catchUp() {
    tellAllChanged(workspaceId, receive);
    sendWindowEvent('qv:servidor-de-vuelta');
  }

  inTurn(async () => {
    if (left) return;
    const client = await backendClient();
    if (token) await client.realtime.setAuth(token).catch(() => {});
    for (const open of client.getChannels()) {
      if (open.topic === `realtime:${name}`) await client.removeChannel(open).catch(() => {});
    }
    if (left) return;

    const replay = {
      // Counts back from when the join is sent: the clocks of page and server may differ.
      get since() {
        const now = Date.now();
        return (unheardSince.get(workspaceId) ?? now) - now;
      },
    };
    channel = client.channel(name, { config: { private: true, broadcast: { replay } } });
    channel.on('broadcast', { event: 'cambio' }, ({ payload }) => receive(payload));
    channel.subscribe((status) => {
      if (status === 'CHANNEL_ERROR' || status === 'TIMED_OUT') {
        console.warn('[Realtime] subscription issue, status:', status);
      }
      if (left) return;
      if (status === 'SUBSCRIBED') {
        unheardSince.delete(workspaceId);
        if (behind.delete(workspaceId)) catchUp();
      } else {
        behind.add(workspaceId);
        onBreak();
      }
    });
  });

  return () => {
    left = true;
    noteUnheard(workspaceId);
    inTurn(async () => {
      if (channel) await (await backendClient()).removeChannel(channel);
    });
  };
}
