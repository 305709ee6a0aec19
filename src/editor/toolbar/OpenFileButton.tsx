import { useBlockNoteEditor } from '@blocknote/react';
import { ExternalLink } from 'lucide-react';
import { traducir } from '../../i18n';
import { direccionSegura } from '../../platform/safeAddress';
import { ToolButton } from './ToolButton';

/** A stored file opens only by an address that is signed for the reader. */
export function OpenFileButton({ url }: { url: string }) {
  const editor = useBlockNoteEditor();
  async function open() {
    const address = direccionSegura((await editor.resolveFileUrl?.(url)) ?? url);
    if (address) window.open(address, '_blank', 'noopener');
  }
  return (
    <ToolButton label={traducir('Abrir archivo')} onClick={open}>
      <ExternalLink size={15} />
    </ToolButton>
  );
}
