import { useSyncExternalStore } from 'react';
import { SaveStatusPill } from '../../items/header';
import type { OpenText } from './useSavedText';

/** Drawn by itself, so that typing draws nothing else. */
export const TextSaveState = ({ typed }: { typed: OpenText }) => (
  <SaveStatusPill state={useSyncExternalStore(typed.subscribe, () => typed.state)} />
);
