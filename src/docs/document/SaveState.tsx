import { useSyncExternalStore } from 'react';
import type { SaveState } from '../../backend/typedText';
import { SaveStatusPill } from '../../items/header';

export interface SavedText {
  state: SaveState;
  subscribe: (listener: () => void) => () => void;
}

/** Drawn by itself, so that typing draws nothing else. */
export const TextSaveState = ({ typed }: { typed: SavedText }) => (
  <SaveStatusPill state={useSyncExternalStore(typed.subscribe, () => typed.state)} />
);
