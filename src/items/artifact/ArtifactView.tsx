import { useEffect, useEffectEvent } from 'react';
import { htmlViewUrl, type TokenSource, useSignedUrl } from '../../backend/assets';
import { traducir } from '../../i18n';
import { NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { type Lectura, TextoDeLectura } from '../reading';
import styles from './ArtifactView.module.css';
import { useTextAt } from './useTextAt';

interface ArtifactViewProps {
  /** The stored address of the version. */
  url: string;
  workspaceId: string;
  getToken: TokenSource;
  name: string;
  /** Hears the address that is shown, which opens the same in a window of its own. */
  onSrc?: (address: string) => void;
}

/** A version of an artifact, as its maker meant it to be seen. */
export function ArtifactView({ url, workspaceId, getToken, name, onSrc }: ArtifactViewProps) {
  const signed = useSignedUrl(url, workspaceId, getToken);
  const src = signed.url === url ? '' : pageAddress(signed.url);
  const tell = useEffectEvent((address: string) => onSrc?.(address));
  useEffect(() => {
    if (src) tell(src);
  }, [src]);

  if (src) return <ArtifactFrame src={src} name={name} />;
  if (signed.resolviendo) return <Waiting />;
  return <NoSePudoLeer grande texto={traducir('No se pudo mostrar este artefacto.')} />;
}

const isPage = (address: string) => /\.html(\?|$)/.test(address);

/** Where the server answers with the page itself, locked into an origin of its own. */
export const pageAddress = (signed: string) => (isPage(signed) ? htmlViewUrl(signed) : signed);

/** Never "allow-same-origin": a page that somebody else made would act as the person who looks at it. */
const SANDBOX = 'allow-scripts allow-forms allow-popups allow-modals allow-downloads';

export function ArtifactFrame({ src, name }: { src: string; name: string }) {
  if (!isPage(src)) return <ArtifactText src={src} />;
  return (
    <iframe
      className={styles.page}
      src={src}
      title={name}
      sandbox={SANDBOX}
      referrerPolicy="no-referrer"
    />
  );
}

/** It was written outside, and names nothing of the workspace. */
const STANDS_ALONE: Lectura = { archivo: (address) => address, documento: () => null };

function ArtifactText({ src }: { src: string }) {
  const { text, error, again } = useTextAt(src);
  if (error) {
    const texto = traducir('No se pudo mostrar este artefacto.');
    return <NoSePudoLeer grande error={error} onReintentar={again} texto={texto} />;
  }
  if (text === undefined) return <Waiting />;
  return /\.md(\?|$)/.test(src) ? (
    <div className={styles.text}>
      <TextoDeLectura isMarkdown content={text} lectura={STANDS_ALONE} />
    </div>
  ) : (
    <pre className={styles.code}>{text}</pre>
  );
}

const Waiting = () => (
  <div className={styles.waiting}>
    <Spinner label={traducir('Cargando…')} />
  </div>
);
