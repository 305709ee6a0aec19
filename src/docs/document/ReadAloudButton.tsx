import { Volume2 } from 'lucide-react';
import { type RefObject, Suspense, useState } from 'react';
import type { RichTextEditorHandle } from '../../editor';
import { blocksJsonToHtml } from '../../editor/stored/blocksJsonToHtml';
import { traducir } from '../../i18n';
import { ReadAloudReader } from '../../items/readAloud';
import { IconButton } from '../../ui/Button';

interface ReadAloudButtonProps {
  title: string;
  editor: RefObject<RichTextEditorHandle | null>;
}

export function ReadAloudButton({ title, editor }: ReadAloudButtonProps) {
  const [html, setHtml] = useState<string | null>(null);
  const read = () =>
    editor.current && setHtml(blocksJsonToHtml(JSON.stringify(editor.current.document)));
  return (
    <>
      <IconButton label={traducir('Leer en voz alta')} size="sm" onClick={read}>
        <Volume2 size={15} />
      </IconButton>
      {html !== null && (
        <Suspense>
          <ReadAloudReader html={html} title={title} onClose={() => setHtml(null)} />
        </Suspense>
      )}
    </>
  );
}
