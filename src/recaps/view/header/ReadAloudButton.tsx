import { Volume2 } from 'lucide-react';
import { useState } from 'react';
import { blocksJsonToHtml } from '../../../editor/stored/blocksJsonToHtml';
import { traducir } from '../../../i18n';
import { ReadAloudReader } from '../../../items/readAloud';
import { transcriptPlainText } from '../../../items/transcript';
import { IconButton } from '../../../ui/Button';
import { useOpenRecap } from '../context';

interface ReadAloudButtonProps {
  /** Null on every other tab, where the summary is read. */
  transcript: string | null;
  summary: () => string;
  hasSummary: boolean;
}

/** Has the transcript or the summary read aloud. */
export function ReadAloudButton({ transcript, summary, hasSummary }: ReadAloudButtonProps) {
  const { recap } = useOpenRecap();
  const [read, setRead] = useState<{ html: string; text: string } | null>(null);
  const hasText = transcript === null ? hasSummary : transcript.trim() !== '';
  const label =
    transcript === null
      ? traducir('Leer resumen en voz alta')
      : traducir('Leer transcripción en voz alta');
  const open = () =>
    setRead(
      transcript === null
        ? { html: blocksJsonToHtml(summary()), text: '' }
        : { html: '', text: transcriptPlainText(transcript) },
    );
  return (
    <>
      <IconButton
        size="sm"
        label={hasText ? label : traducir('No hay contenido para leer')}
        disabled={!hasText}
        onClick={open}
      >
        <Volume2 size={15} />
      </IconButton>
      {read && (
        <ReadAloudReader {...read} title={recap.name || 'Recap'} onClose={() => setRead(null)} />
      )}
    </>
  );
}
