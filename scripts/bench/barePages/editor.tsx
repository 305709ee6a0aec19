import type { PartialBlock } from '@blocknote/core';
import { BlockNoteView } from '@blocknote/mantine';
import '@blocknote/mantine/style.css';
import { useCreateBlockNote } from '@blocknote/react';
import { createRoot } from 'react-dom/client';

/** The bare component that the editor is built on, with all that it brings. */
function Bare({ blocks }: { blocks: PartialBlock[] }) {
  const editor = useCreateBlockNote({ initialContent: blocks });
  return <BlockNoteView editor={editor} />;
}

const root = createRoot(document.querySelector('#root') as HTMLElement);
let count = 0;

Object.assign(window, {
  show: (blocks: PartialBlock[]) => root.render(<Bare key={++count} blocks={blocks} />),
});
