/**
 * What a line leads to in the workspace, and the address that stands for it where a text is written as Markdown or was
 * brought along from elsewhere.
 */
const ITEMS = {
  docref: { begin: '#qvdoc-', id: 'docId' },
  recapref: { begin: '#qvrecap-', id: 'recapId' },
  canvasref: { begin: '#qvcanvas-', id: 'canvasId' },
} as const;

export const DOCUMENT_LINK = ITEMS.docref.begin;

interface Chip {
  type: string;
  props: Record<string, string>;
}

/** Null for what leads to no item. */
export function addressOfChip({
  type = '',
  props = {},
}: {
  type?: string;
  props?: Record<string, string | undefined>;
}): string | null {
  const item = Object.hasOwn(ITEMS, type) ? ITEMS[type as keyof typeof ITEMS] : null;
  return item && props[item.id] ? item.begin + props[item.id] : null;
}

/** The same back, under a title. */
export function chipAt(address: string, title: string): Chip | null {
  for (const [type, { begin, id }] of Object.entries(ITEMS)) {
    const found = address.startsWith(begin) ? address.slice(begin.length) : '';
    if (found) return { type, props: { [id]: found, title } };
  }
  return null;
}
