import { createContext, useContext } from 'react';
import type { CollabConfig } from '../../editor';
import type { Document } from '../../records/document';
import type { KnowledgeEntity } from '../../records/entity';
import type { Meeting } from '../../records/meeting';
import type { RecapPatch } from '../record';
import type { RecapAccess } from './access';

/** The recap that is open, for everything in its view. It is the same one as long as that lives. */
export interface OpenRecap extends RecapAccess {
  recap: Meeting;
  documents: readonly Document[];
  /** The workspace that is open, which isn't that of a recap that somebody shares. */
  workspaceId: string;
  isActive: boolean;
  /** Its texts could not be read: this tries again. */
  onRetry: (() => void) | undefined;
  /** The people and projects of the workspace. */
  entities: readonly KnowledgeEntity[];
  /** Whom others see who have it open too. */
  person: NonNullable<CollabConfig['user']>;
  /** Shows what was saved. */
  update: (patch: RecapPatch) => void;
}

export const OpenRecapContext = createContext<OpenRecap | null>(null);

export function useOpenRecap(): OpenRecap {
  const open = useContext(OpenRecapContext);
  if (!open) throw new Error('There is no open recap around this.');
  return open;
}
