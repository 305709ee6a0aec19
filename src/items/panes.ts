import type { ComponentType } from 'react';
import type { RowId } from '../backend/events';
import type { TipoDeItem } from './folder';

/** An item as its own section shows it, for the tabs of another one. */
export interface ItemPaneProps {
  id: RowId;
  /** The workspace that is open, which isn't that of an item that somebody shares. */
  workspaceId: string;
  /** Whether the pane is on the screen; one that is hidden leaves the keys alone. */
  isActive: boolean;
  /** Asks the person first. */
  onDelete: () => void;
}

/** The screen that hosts the sections hands over what they have. */
export type ItemPanes = Partial<Record<TipoDeItem, ComponentType<ItemPaneProps>>>;
