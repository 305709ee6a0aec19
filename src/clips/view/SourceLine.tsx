import { Check, Copy } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { escribirFecha, traducir } from '../../i18n';
import { kindOfClip } from '../../items/clip/kinds';
import { SiteIcon } from '../../items/clip/SiteIcon';
import { clipSourceLabel } from '../../items/clip/texts';
import { copyText } from '../../platform/copyText';
import { direccionSegura } from '../../platform/safeAddress';
import type { WebClip } from '../../records/clip';
import { IconButton } from '../../ui/Button';
import styles from './ClipView.module.css';

const COPIED_MS = 1400;

/** Where a clip comes from, by whom and when, and how long it takes to read. */
export function SourceLine({ clip }: { clip: WebClip }) {
  const { url } = clip;
  const address = direccionSegura(url);
  const { Icon, isPicture } = kindOfClip(clip);
  return (
    <div className={styles.source}>
      <SiteIcon clip={clip} size={13}>
        <Icon size={13} />
      </SiteIcon>
      {address ? (
        <a href={address} target="_blank" rel="noopener noreferrer" title={url}>
          {url}
        </a>
      ) : (
        <span className={styles.from} title={clip.from_email ?? undefined}>
          {isPicture ? traducir('Captura de pantalla') : url || clip.from_name || clip.from_email}
        </span>
      )}
      {!isPicture && (
        <CopyButton
          text={url || clip.from_email || ''}
          label={url ? traducir('Copiar la URL') : traducir('Copiar el mail del remitente')}
        />
      )}
      <span className={styles.facts}>
        <span>{clipSourceLabel(clip)}</span>
        {clip.author && <span>{clip.author}</span>}
        {clip.published_at && (
          <span>
            {escribirFecha(clip.published_at, { day: '2-digit', month: 'short', year: 'numeric' })}
          </span>
        )}
        {Boolean(clip.reading_minutes) && (
          <span>{traducir('{{n}} min', { n: clip.reading_minutes ?? 0 })}</span>
        )}
        {Boolean(clip.word_count) && (
          <span>
            {traducir('{{n}} palabras', {
              n: (clip.word_count ?? 0).toLocaleString(traducir('es-AR')),
            })}
          </span>
        )}
      </span>
    </div>
  );
}

/** Only an icon: what it copies stands beside it. */
export function CopyButton({ text, label }: { text: string; label: string }) {
  const [isCopied, setCopied] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  async function copy() {
    try {
      await copyText(text);
    } catch {
      return; // Not allowed here.
    }
    setCopied(true);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setCopied(false), COPIED_MS);
  }
  return (
    <IconButton size="sm" label={label} onClick={copy}>
      {isCopied ? <Check size={13} /> : <Copy size={13} />}
    </IconButton>
  );
}
