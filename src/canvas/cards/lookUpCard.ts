import { lookUpReference } from '../../editor/schema/refRegistry';
import { traducir } from '../../i18n';
import type { CanvasRef } from '../../records/canvas';

const KNOWN = { document: 'doc', recap: 'recap', canvas: 'canvas', file: null } as const;

/** How an item on a board is called now, and whether it is known to be gone. `within` is the board's workspace. */
export function lookUpCard({ refType, id, title }: CanvasRef, within?: string) {
  // Whoever drew it may have named a kind that there isn't.
  const kind = KNOWN[refType] ?? null;
  const now = kind && lookUpReference(kind, String(id), within);
  return { name: now?.name || title || traducir('Sin título'), isGone: now?.isDeleted ?? false };
}
