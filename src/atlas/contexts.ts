import { createContext, useContext } from 'react';
import type { RowId } from '../backend/events';
import type { RenameChoice } from '../entities/rename/renombrar';
import type { EntityRelation, RelationType } from '../records/atlas';
import type { DocumentFile } from '../records/document';
import type { EntityTypeKey, KnowledgeEntity } from '../records/entity';
import type { Pestana } from './entity/pestanas';
import type { Hierarchy } from './relations/hierarchy';

/**
 * What the parts of the atlas share. What belongs to the open entity isn't here: `useDossier` has it,
 * under that entity's id, so that nothing that arrives late is shown for another one.
 */

/** Where the section stands, and what only the screen around it can do. */
export interface AtlasHost {
  workspaceId: string;
  /** The person may write in this workspace. */
  canWrite: boolean;
  onNavigateToDailyNote: (date: string) => void;
  onNavigateToDocument: (id: RowId) => void;
  /** `pestana` is the tab of the recap to open. */
  onNavigateToRecap: (id: RowId, pestana?: string | null) => void;
  onNavigateToCanvas: (id: RowId) => void;
  onNavigateToFile: (file: DocumentFile) => void;
  onNavigateToArtifact: (id: RowId) => void;
  onNavigateToClip: (id: RowId) => void;
}

export interface AtlasData {
  /** Of every kind and also unconfirmed, in the order of the server. */
  allEntities: readonly KnowledgeEntity[];
  /** By their id as text. */
  entityById: ReadonlyMap<string, KnowledgeEntity>;
  /** They have been read, and aren't only what the device remembers. */
  isFresh: boolean;
  /** In the order in which they were saved: of a client's two rows the first tells who provides. */
  workspaceRelations: readonly EntityRelation[];
  jerarquia: Hierarchy;
  /** "vacio" only once the server has said so. */
  estado: 'cargando' | 'fallo' | 'vacio' | 'listo';
  recargar: () => void;
}

export interface AtlasPlace {
  /** The entity whose page is open. */
  selected: KnowledgeEntity | null;
  /** Who was open until somebody else deleted them, or made them one with another. */
  gone: KnowledgeEntity | null;
  /** The tab that its page was asked to show; each wish is an object of its own. */
  pestanaPedida: { entityId: string; pestana: Pestana } | null;
  /** The entity whose article is shown whole. */
  wikiOpenId: string | null;
  mode: 'detail' | 'graph';
  isListFolded: boolean;
  /** There is no room for the list beside something else: it covers that. */
  isNarrow: boolean;
}

/** What can lie over the section. */
export type AtlasOverlay =
  | { what: 'create' }
  | { what: 'delete'; entity: KnowledgeEntity }
  | { what: 'order' }
  | { what: 'history' }
  | { what: 'trash' };

export type RelationChange =
  /** In a hierarchy `from` is part of `to`; of a client, `from` provides. */
  | { action: 'add' | 'update_type'; from: RowId; to: RowId; type: RelationType }
  | { action: 'remove'; from: RowId; to: RowId };

/** Everything that can be done. It never changes. Changes answer whether they were saved; what failed has been told. */
export interface AtlasActions {
  onSelectEntity: (entity: KnowledgeEntity | null, pestana?: Pestana) => void;
  /** Shows an article whole, on the page's first tab; null folds it. */
  openWiki: (entity: KnowledgeEntity | null) => void;
  onAbrirGrafo: () => void;
  showDetail: () => void;
  toggleList: () => void;
  unfoldList: () => void;
  /** Opens what lies over the section, one thing at a time; null closes it. */
  show: (overlay: AtlasOverlay | null) => void;
  /** Opens the proposals that would put the atlas in order. */
  onOrdenar: () => void;

  onManageHardRelation: (change: RelationChange) => Promise<boolean>;
  /** `reescribir` changes the name in everything that was written, too. A name that is taken makes two into one. */
  onRename: (entity: KnowledgeEntity, name: string, choice: RenameChoice) => Promise<boolean>;
  onCambiarTipo: (entity: KnowledgeEntity, type: EntityTypeKey) => Promise<boolean>;
  /** The first one becomes a part of the other, for good. */
  onMerge: (entity: KnowledgeEntity, target: KnowledgeEntity) => Promise<boolean>;
  /** To the trash. */
  onDelete: (entity: KnowledgeEntity) => Promise<boolean>;
  onConfirmarSombra: (entity: KnowledgeEntity) => Promise<boolean>;
}

export const AtlasHostContext = createContext<AtlasHost | null>(null);
export const AtlasDataContext = createContext<AtlasData | null>(null);
export const AtlasPlaceContext = createContext<AtlasPlace | null>(null);
export const AtlasActionsContext = createContext<AtlasActions | null>(null);

const inside = <Value>(value: Value | null): Value => {
  if (value === null) throw new Error('This is a part of the atlas');
  return value;
};

export const useAtlasHost = () => inside(useContext(AtlasHostContext));
export const useAtlasData = () => inside(useContext(AtlasDataContext));
export const useAtlasPlace = () => inside(useContext(AtlasPlaceContext));
export const useAtlasActions = () => inside(useContext(AtlasActionsContext));
