import { useMemo } from 'react';
import { traducir } from '../../i18n';
import { destinosDe, ParentDocPicker } from '../../items/folder';
import { Breadcrumbs } from '../../items/header';
import { documentTree } from '../../records/documentTree';
import { type Parent, useDocsActions, useDocsLists } from '../contexts';
import type { ItemToOpen } from '../items';

interface DocsBreadcrumbsProps {
  item: ItemToOpen;
  parent: Parent;
  /** The person may put it elsewhere. */
  canMove: boolean;
}

/** Where an open item lies, with the way up and another place for it. */
export function DocsBreadcrumbs({ item, parent, canMove }: DocsBreadcrumbsProps) {
  const { documents } = useDocsLists();
  const { open, place } = useDocsActions();
  const path = useMemo(() => documentTree(documents).path(parent), [documents, parent]);
  const { type, id } = item;
  const folders = useMemo(
    () => destinosDe({ type, id, name: '' }, documents).carpetas,
    [type, id, documents],
  );
  return (
    <Breadcrumbs
      background="none"
      raiz={{ name: 'Docs' }}
      ancestors={path}
      actual={item.type === 'document' ? item.name || traducir('Sin título') : null}
      onNavigate={(above) => open({ type: 'document', id: above })}
      trailing={
        canMove && (
          <ParentDocPicker
            type={item.type}
            iconOnly
            documents={folders}
            value={path.length > 0 ? String(parent) : ''}
            onChange={(chosen) => void place(item, chosen ? Number(chosen) : null)}
          />
        )
      }
    />
  );
}
