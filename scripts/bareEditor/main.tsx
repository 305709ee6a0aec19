import type { PartialBlock } from '@blocknote/core';
import { BlockNoteView } from '@blocknote/mantine';
import '@blocknote/mantine/style.css';
import { useCreateBlockNote } from '@blocknote/react';
import { createRoot } from 'react-dom/client';

/** The editor component as its makers give it, to measure ours against. */
function BareEditor({ blocks }: { blocks: PartialBlock[] }) {
  const editor = useCreateBlockNote({ initialContent: blocks });
  return <BlockNoteView editor={editor} />;
}

const root = createRoot(document.querySelector('#root') as HTMLElement);
let count = 0;

Object.assign(window, {
  show: (blocks: PartialBlock[]) => root.render(<BareEditor key={++count} blocks={blocks} />),
});
