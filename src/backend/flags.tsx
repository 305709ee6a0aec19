import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { messageOf } from '../platform/messageOf';
import { type Flags, TODO_ENCENDIDO } from '../records/flags';
import { isRecord } from '../records/isRecord';

export type { Flags };

const RETRY_AFTER_MS = 60_000;

let fetched: Flags | null = null;
let held: { flags: Flags; retryAt: number } | null = null;

/** Never fails: without an answer every area is on. */
export async function loadFlags(): Promise<Flags> {
  if (fetched) return fetched;
  if (held && Date.now() < held.retryAt) return held.flags;
  try {
    fetched = await fetchFlags();
    held = null;
    return fetched;
  } catch (error) {
    console.warn('[flags] Failed to load flags, using defaults:', messageOf(error));
    held = { flags: { ...TODO_ENCENDIDO }, retryAt: Date.now() + RETRY_AFTER_MS };
    return held.flags;
  }
}

async function fetchFlags(): Promise<Flags> {
  const response = await fetch('/api/flags');
  if (!response.ok) throw new Error(`/api/flags returned ${response.status}`);
  const flags: unknown = await response.json();
  if (!isRecord(flags) || Array.isArray(flags)) {
    throw new Error('/api/flags returned no set of flags');
  }
  // Taken as it comes: an area that the server leaves out is off.
  return flags as Flags;
}

const FlagsContext = createContext<Flags>(TODO_ENCENDIDO);

export function FlagsProvider({ children }: { children: ReactNode }) {
  const [flags, setFlags] = useState(TODO_ENCENDIDO);
  useEffect(() => {
    void loadFlags().then(setFlags);
  }, []);
  return <FlagsContext value={flags}>{children}</FlagsContext>;
}

export const useFlags = () => useContext(FlagsContext);
