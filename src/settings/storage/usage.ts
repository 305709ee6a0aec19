import type { StorageUsage } from '../../records/storage';
import type { WorkspaceRecord } from '../../records/workspace';

export type UsoDeWorkspace = StorageUsage & Pick<WorkspaceRecord, 'id' | 'name' | 'role'>;

const BIGGEST_SHOWN = 4;
const KB = 1024;

export function formatearTamano(bytes = 0): string {
  if (bytes < KB) return `${bytes} B`;
  if (bytes < KB ** 2) return `${(bytes / KB).toFixed(1)} KB`;
  if (bytes < KB ** 3) return `${(bytes / KB ** 2).toFixed(1)} MB`;
  return `${(bytes / KB ** 3).toFixed(2)} GB`;
}

/** What the tab shows of all workspaces together, the largest first everywhere. */
export function resumenDelUso(usos: readonly UsoDeWorkspace[]) {
  const sum = (all: readonly UsoDeWorkspace[], of: 'totalBytes' | 'totalFiles') =>
    all.reduce((total, uso) => total + uso[of], 0);
  const types = new Map<string, { bytes: number; count: number }>();
  for (const { byType } of usos) {
    for (const [type, { bytes, count }] of Object.entries(byType)) {
      const known = types.get(type) ?? { bytes: 0, count: 0 };
      types.set(type, { bytes: known.bytes + bytes, count: known.count + count });
    }
  }
  return {
    workspaces: usos.toSorted((a, b) => b.totalBytes - a.totalBytes),
    bytes: sum(usos, 'totalBytes'),
    files: sum(usos, 'totalFiles'),
    /** What lies in workspaces of others counts for them. */
    usedBytes: sum(
      usos.filter(({ role }) => !role || role === 'owner'),
      'totalBytes',
    ),
    types: [...types]
      .map(([type, figures]) => ({ type, ...figures }))
      .filter(({ bytes }) => bytes > 0)
      .sort((a, b) => b.bytes - a.bytes),
    biggest: usos
      .flatMap(({ id: workspaceId, biggest }) => biggest.map((file) => ({ ...file, workspaceId })))
      .filter(({ bytes }) => bytes > 0)
      .sort((a, b) => b.bytes - a.bytes)
      .slice(0, BIGGEST_SHOWN),
  };
}

export type ArchivoPesado = ReturnType<typeof resumenDelUso>['biggest'][number];

export const sinArchivo = (
  usos: readonly UsoDeWorkspace[],
  { id, workspaceId, bytes }: ArchivoPesado,
): UsoDeWorkspace[] =>
  usos.map((uso) =>
    uso.id === workspaceId
      ? {
          ...uso,
          totalBytes: uso.totalBytes - bytes,
          totalFiles: Math.max(0, uso.totalFiles - 1),
          biggest: uso.biggest.filter((file) => file.id !== id),
        }
      : uso,
  );
