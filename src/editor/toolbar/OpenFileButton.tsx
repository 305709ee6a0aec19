import { useBlockNoteEditor } from '@blocknote/react';
import { ExternalLink } from 'lucide-react';
import { traducir } from '../../i18n';
import { openWhenKnown } from '../../platform/duringPress';
import { direccionSegura } from '../../platform/safeAddress';
import { ToolButton } from './ToolButton';

/** A stored file opens only by an address that is signed for the reader. */
export function OpenFileButton({ url }: { url: string }) {
  const editor = useBlockNoteEditor();
  const addressOf = async () => direccionSegura((await editor.resolveFileUrl?.(url)) ?? url);
  return (
    <ToolButton label={traducir('Abrir archivo')} onClick={() => void openWhenKnown(addressOf())}>
      <ExternalLink size={15} />
    </ToolButton>
  );
}
