import { type ReactNode, useRef, useState } from 'react';
import { useSignedUrl } from '../../backend/assets';
import { useAuth } from '../../backend/session';
import { CroppedImage } from '../../items/storedFile/image/CroppedImage';
import { useDisplayableImage } from '../../items/storedFile/image/useDisplayableImage';
import { shownAs } from '../../items/storedFile/kinds';
import type { DocumentFile } from '../../records/document';
import { useOnceNear } from '../../ui/useOnceNear';
import styles from './ItemCard.module.css';

interface FileThumbnailProps {
  file: DocumentFile;
  /** In place of what has no picture, or none yet. */
  icono: ReactNode;
}

/** A stored picture in small, fetched once its card comes near. */
export function FileThumbnail({ file, icono }: FileThumbnailProps) {
  const place = useRef<HTMLSpanElement>(null);
  const isNear = useOnceNear(place, false, '300px');
  const isImage = shownAs(file) === 'image' && file.file_url !== '';
  return (
    <span ref={place} className={styles.picture}>
      {isNear && isImage ? <Picture file={file} icono={icono} /> : icono}
    </span>
  );
}

function Picture({ file, icono }: FileThumbnailProps) {
  const { getToken } = useAuth();
  const address = file.cropped_url || file.file_url;
  const { url, resolviendo } = useSignedUrl(address, file.workspace_id, getToken);
  const image = useDisplayableImage(
    resolviendo ? null : url,
    file.cropped_url ? { file_url: address } : file,
  );
  const [isBroken, setBroken] = useState(false);
  if (isBroken || !image.url) return icono;
  const shown = { src: image.url, onError: () => setBroken(true) };
  if (!file.cropped_url && file.crop) return <CroppedImage {...shown} crop={file.crop} />;
  return <img {...shown} alt="" loading="lazy" decoding="async" draggable={false} />;
}
