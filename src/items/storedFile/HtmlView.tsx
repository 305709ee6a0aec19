import { htmlViewUrl, useSignedUrl } from '../../backend/assets';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { sessionText, writeSessionText } from '../../platform/storage';
import { Spinner } from '../../ui/Spinner';
import styles from './FileViewer.module.css';
import { type Shown, ViewerTools } from './tools/ViewerTools';
import { ZoomControls } from './tools/ZoomControls';
import { useZoom } from './tools/zoom';

/** A stored page as it is, with its scripts, in a frame that reaches nothing outside of it. */
export function HtmlView(shown: Shown) {
  const { file, workspaceId } = shown;
  const { getToken } = useAuth();
  const owner = file.workspace_id || workspaceId;
  const { url, resolviendo } = useSignedUrl(file.file_url, owner, getToken);
  const key = `qv_html_zoom_${file.file_url}`;
  const zoom = useZoom(Number(sessionText(key)) || 1, (next) =>
    writeSessionText(key, String(next)),
  );
  const share = `${100 / zoom.zoom}%`;
  return (
    <>
      {resolviendo ? (
        <Spinner size="lg" label={traducir('Cargando…')} />
      ) : (
        <iframe
          className={styles.page}
          src={htmlViewUrl(url)}
          title={file.file_name || 'file'}
          // Never "allow-same-origin": the page would then be one of the application.
          sandbox="allow-scripts allow-forms allow-popups allow-modals allow-downloads"
          referrerPolicy="no-referrer"
          style={{ width: share, height: share, scale: zoom.zoom }}
        />
      )}
      <ViewerTools {...shown}>
        <ZoomControls {...zoom} />
      </ViewerTools>
    </>
  );
}
