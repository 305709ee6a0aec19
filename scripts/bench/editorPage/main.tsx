import type { PartialBlock } from '@blocknote/core';
import { BlockNoteView } from '@blocknote/mantine';
import '@blocknote/mantine/style.css';
import { useCreateBlockNote } from '@blocknote/react';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { createRoot } from 'react-dom/client';
import { AuthContext } from '../../../src/backend/session/AuthContext';
import { WorkspaceContext } from '../../../src/backend/workspace/WorkspaceContext';
import RichTextEditor from '../../../src/editor/RichTextEditor';
import type { KnowledgeEntity } from '../../../src/records/entity';
import { ThemeProvider, useTheme } from '../../../src/ui/theme';
import '../../../src/ui/base.css';

/** A text in our editor, with all its tools, or in the bare component that it is built on. */
export interface Shown {
  bare: boolean;
  blocks: PartialBlock[];
  entities: KnowledgeEntity[];
}

function Ours({ blocks, entities }: Shown) {
  const { theme } = useTheme();
  return (
    <RichTextEditor
      theme={theme}
      content={JSON.stringify(blocks)}
      knowledgeEntities={entities}
      onChange={(content) => {
        document.title = String(content.length);
      }}
      enableColumns
      showSelectionStats
    />
  );
}

function Bare({ blocks }: Shown) {
  const editor = useCreateBlockNote({ initialContent: blocks });
  return <BlockNoteView editor={editor} />;
}

const root = createRoot(document.querySelector('#root') as HTMLElement);
let count = 0;

/** Nobody is signed in here, and no workspace is open. */
const nobody = { getToken: () => null } as never;
const queries = new QueryClient();
const nowhere = { selectedWorkspaceId: null } as never;

Object.assign(window, {
  show(shown: Shown) {
    const Editor = shown.bare ? Bare : Ours;
    root.render(
      <AuthContext value={nobody}>
        <WorkspaceContext value={nowhere}>
          <QueryClientProvider client={queries}>
            <ThemeProvider>
              <Editor key={++count} {...shown} />
            </ThemeProvider>
          </QueryClientProvider>
        </WorkspaceContext>
      </AuthContext>,
    );
  },
});
