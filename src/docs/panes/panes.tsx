import type { ComponentType } from 'react';
import type { TipoDeItem } from '../../items/folder';
import { ArtifactPane } from '../artifact/ArtifactPane';
import { useDocsActions, useDocsHost } from '../contexts';
import { DocumentPane } from '../document/DocumentPane';
import { FileTabPane } from '../files/FileTabPane';
import type { DocTab } from '../tabs/rules';
import { MissingPane } from './MissingPane';

/** What shows the item of a tab; another item gets another one. */
type Pane = ComponentType<{ tab: DocTab }>;

export const PANES: Record<TipoDeItem, Pane> = {
  document: ({ tab }) => <DocumentPane id={Number(tab.id)} />,
  recap: ForeignPane,
  canvas: ForeignPane,
  file: FileTabPane,
  clip: ForeignPane,
  artifact: ArtifactPane,
};

/** Shown by the item's own section, where there is one. */
function ForeignPane({ tab }: { tab: DocTab }) {
  const { workspaceId, isActive, panes } = useDocsHost();
  const { show } = useDocsActions();
  const Pane = panes[tab.type];
  if (!Pane) return <MissingPane tab={tab} />;
  const onDelete = () => show({ what: 'remove', items: [tab] });
  return <Pane id={tab.id} workspaceId={workspaceId} isActive={isActive} onDelete={onDelete} />;
}
