import type { BlockNoteEditor } from '@blocknote/core';

/** What the view of an own block is given. It changes its block only through the editor. */
export interface BlockViewProps<Props> {
  block: { id: string; props: Props };
  // biome-ignore lint/suspicious/noExplicitAny: the framework names the schema of one block here, which no schema of an editor fits.
  editor: BlockNoteEditor<any, any, any>;
}
