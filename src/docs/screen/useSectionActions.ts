import { useCallback, useMemo } from 'react';
import { useImages } from '../../items/making/useImages';
import { useSayWhoSees } from '../../items/seen';
import { useLatest } from '../../ui/useLatest';
import type { DocsActions, DocsHost, DocsLists, DocsTabs } from '../contexts';
import { useItemChanges } from '../lists/useItemChanges';
import { useCopying } from '../making/useCopying';
import { useMaking } from '../making/useMaking';
import { useUploading } from '../making/useUploading';
import { useRemoving } from '../removing/useRemoving';

type OfTheScreen = Omit<
  DocsActions,
  | keyof ReturnType<typeof useItemChanges>
  | keyof ReturnType<typeof useMaking>
  | keyof ReturnType<typeof useRemoving>
  | keyof ReturnType<typeof useCopying>
  | keyof ReturnType<typeof useImages>
  | 'upload'
  | 'drop'
>;

/** All that can be done, which stays the same as long as the section does. */
export function useSectionActions(
  section: DocsHost & DocsLists & DocsTabs,
  ofTheScreen: OfTheScreen,
): [DocsActions, { isUploading: boolean }] {
  const { workspaceId } = section;
  const now = useLatest(section);
  const changes = useItemChanges(workspaceId, now);
  const making = useMaking(workspaceId, now, { ...ofTheScreen, ...changes });
  const removing = useRemoving(workspaceId, now, ofTheScreen);
  const needs = useMemo(
    () => ({ ...ofTheScreen, ...making, ...changes }),
    [ofTheScreen, making, changes],
  );
  const copying = useCopying(workspaceId, now, needs);
  const sayWhoSees = useSayWhoSees(workspaceId);
  // A page that anybody may open shows documents, and not the pictures that they are made of.
  const addDocument = useCallback<DocsActions['addDocument']>(
    (made) => {
      void sayWhoSees('document', made.parent, now().documents);
      return needs.addDocument(made);
    },
    [needs, now, sayWhoSees],
  );
  const images = useImages(workspaceId, { ...needs, addDocument });
  const [isUploading, uploading] = useUploading(workspaceId, now, needs);
  const actions = useMemo(
    () => ({ ...needs, ...removing, ...copying, ...images, ...uploading }),
    [needs, removing, copying, images, uploading],
  );
  return [actions, { isUploading }];
}
