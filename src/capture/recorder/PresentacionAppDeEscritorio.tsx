import { ArrowRight, AudioLines, Eye, PictureInPicture2, X } from 'lucide-react';
import { useId } from 'react';
import type { DesktopDownload } from '../../backend/downloads';
import { useDownloads } from '../../backend/downloads/useDownloads';
import { traducir } from '../../i18n';
import { direccionSegura } from '../../platform/safeAddress';
import { AppleGlyph } from '../../ui/AppleGlyph';
import { Button, IconButton } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import styles from './PresentacionAppDeEscritorio.module.css';
import { RotuloDeSeccion } from './RotuloDeSeccion';

interface PresentacionAppDeEscritorioProps {
  open: boolean;
  onClose: () => void;
}

/** What the desktop application can do that a browser can't. */
export function PresentacionAppDeEscritorio({ open, onClose }: PresentacionAppDeEscritorioProps) {
  const titleId = useId();
  if (!open) return null;
  return (
    <DialogFrame labelledBy={titleId} onClose={onClose} dim={0.55} className={styles.dialog}>
      <IconButton label={traducir('Cerrar')} className={styles.close} onClick={onClose}>
        <X size={16} />
      </IconButton>
      <header className={styles.header}>
        <RotuloDeSeccion color="var(--blue-text)">
          {traducir('Solo en la app de escritorio')}
        </RotuloDeSeccion>
        <h2 id={titleId}>{traducir('Grabar recaps vive en la app')}</h2>
        <p>
          {traducir(
            'El navegador no puede escuchar el audio de tu sistema ni ver tu pantalla. La app de Quorvanelle sí — y convierte tus reuniones en recaps con todo el contexto.',
          )}
        </p>
      </header>
      <TheApplication />
      <Button variant="quiet" onClick={onClose}>
        {traducir('Ahora no · seguir en el navegador')}
      </Button>
      <p className={styles.footnote}>
        {traducir('¿Ya la tenés instalada? Abrí Quorvanelle desde la app y grabá desde ahí.')}
      </p>
    </DialogFrame>
  );
}

const FEATURES = [
  {
    Icono: AudioLines,
    title: traducir('Audio del sistema'),
    body: traducir(
      'Capturá lo que suena en tu compu —Zoom, Meet, un video, una llamada— no solo tu micrófono. El browser solo puede grabar tu voz; la app graba la reunión entera.',
    ),
  },
  {
    Icono: Eye,
    title: traducir('Comprensión de pantalla'),
    body: traducir(
      'La app mira tu pantalla y entiende lo que estás viendo —slides, documentos, código, un dashboard— y lo suma al recap. Así el resumen tiene el contexto visual, no solo el audio.',
    ),
  },
  {
    Icono: PictureInPicture2,
    title: traducir('Pill flotante que te acompaña'),
    body: traducir(
      'Un compañero que flota sobre cualquier app: grabá, tomá notas y preguntale sin cambiar de ventana. Te sigue en todos lados mientras trabajás.',
    ),
  },
];

function TheApplication() {
  const downloads = useDownloads();
  return (
    <>
      <ul className={styles.features}>
        {FEATURES.map(({ Icono, title, body }) => (
          <li key={title}>
            <Icono size={18} aria-hidden="true" />
            <h3>{title}</h3>
            <p>{body}</p>
          </li>
        ))}
      </ul>
      <div className={styles.downloads}>
        {downloads.map((download) => (
          <DownloadLink key={download.os} {...download} />
        ))}
      </div>
    </>
  );
}

const DownloadLink = ({ os, label, version, url }: DesktopDownload) => (
  <a
    href={direccionSegura(url) ?? undefined}
    target="_blank"
    rel="noopener noreferrer"
    data-foco=""
  >
    {os === 'mac' ? <AppleGlyph size={14} color="currentColor" /> : <WindowsGlyph />}
    {label}
    <small>v{version}</small>
    <ArrowRight size={14} aria-hidden="true" />
  </a>
);

const WindowsGlyph = () => (
  <svg viewBox="0 0 14 14" width={14} height={14} fill="currentColor" aria-hidden="true">
    <path d="M0 0h6.5v6.5H0zM7.5 0H14v6.5H7.5zM0 7.5h6.5V14H0zM7.5 7.5H14V14H7.5z" />
  </svg>
);
