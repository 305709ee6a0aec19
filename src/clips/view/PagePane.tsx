import { FileX2 } from 'lucide-react';
import { useMemo } from 'react';
import { useSignedUrl } from '../../backend/assets';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { kindOfClip } from '../../items/clip/kinds';
import { markdownAsHtml } from '../../items/reading/markdownAsHtml';
import { direccionSegura } from '../../platform/safeAddress';
import { clipDisplayTitle, type WebClip } from '../../records/clip';
import { muestraAlgo } from '../../records/html';
import { Button } from '../../ui/Button';
import { NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useTheme } from '../../ui/theme';
import styles from './ClipView.module.css';
import { paginaDeLectura } from './readingPage';

interface PagePaneProps {
  clip: WebClip;
  isLoading: boolean;
  error: Error | null;
  again: () => unknown;
}

/** The page as it was when it was saved, also when its site is gone. */
export function PagePane({ clip, isLoading, error, again }: PagePaneProps) {
  const { isDark } = useTheme();
  const picture = usePicture(clip);
  const body = useBody(clip);
  const shown = picture ? `<p><img src="${encodeURI(picture)}" alt=""></p>${body}` : body;
  const page = shown && paginaDeLectura(shown, isDark);

  if (isLoading) {
    return (
      <div className={styles.noPage}>
        <Spinner label={traducir('Cargando el recorte…')} />
      </div>
    );
  }
  if (page) {
    return (
      <iframe
        // A frame doesn't always draw another text anew.
        key={String(isDark)}
        className={styles.page}
        title={clipDisplayTitle(clip)}
        srcDoc={page}
        sandbox="allow-popups allow-popups-to-escape-sandbox"
        referrerPolicy="no-referrer"
      />
    );
  }
  if (error) {
    const texto = traducir('No se pudo leer la página guardada.');
    return <NoSePudoLeer grande onReintentar={again} error={error} texto={texto} />;
  }
  return <NoPage clip={clip} />;
}

const useBody = ({ content_html, content_md, selection_md }: WebClip): string =>
  useMemo(
    () =>
      content_html && muestraAlgo(content_html)
        ? content_html
        : markdownAsHtml(content_md || selection_md || ''),
    [content_html, content_md, selection_md],
  );

/** The address that shows a screenshot; nothing until it is signed. */
function usePicture(clip: WebClip): string | null {
  const { getToken } = useAuth();
  const { image_url, workspace_id } = clip;
  const stored = (kindOfClip(clip).isPicture && image_url) || '';
  const { url } = useSignedUrl(stored, workspace_id, getToken);
  return url === stored ? null : url;
}

function NoPage({ clip }: { clip: WebClip }) {
  const address = direccionSegura(clip.url);
  return (
    <div className={styles.noPage}>
      <FileX2 size={26} strokeWidth={1.5} aria-hidden="true" />
      <p>{kindOfClip(clip).empty}</p>
      {address && (
        <Button onClick={() => window.open(address, '_blank', 'noopener,noreferrer')}>
          {traducir('Abrir la página en el navegador')}
        </Button>
      )}
    </div>
  );
}
