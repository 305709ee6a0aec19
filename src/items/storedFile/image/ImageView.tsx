import { Crop } from 'lucide-react';
import { type CSSProperties, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { useSignedUrl } from '../../../backend/assets';
import { useAuth } from '../../../backend/session';
import { useWindowEvents } from '../../../backend/useWindowEvents';
import { traducir } from '../../../i18n';
import { IconButton } from '../../../ui/Button';
import { Spinner } from '../../../ui/Spinner';
import { type Shown, ViewerTools } from '../tools/ViewerTools';
import { ZoomControls } from '../tools/ZoomControls';
import { useZoom } from '../tools/zoom';
import { CroppedImage } from './CroppedImage';
import { ImageCropper } from './ImageCropper';
import styles from './ImageView.module.css';
import { useDisplayableImage } from './useDisplayableImage';
import { useFileCrop } from './useFileCrop';

interface ImageViewProps extends Shown {
  /** It is stored as a file of its own, and not only named in a text. */
  isRecord: boolean;
  canCrop: boolean;
  /** Where it couldn't be loaded before. */
  onServerBack: () => void;
}

const SEE_THROUGH = /^image\/(?:png|svg)|\.(?:png|svg)(?:[?#]|$)/i;

export function ImageView({ isRecord, canCrop, onServerBack, ...shown }: ImageViewProps) {
  const { file } = shown;
  const zoom = useZoom();
  const { saved, isApplying, applyCrop } = useFileCrop(shown, isRecord);
  const whole = useImage(shown, file.file_url);
  const cut = useImage(shown, saved?.croppedUrl ?? file.file_url);
  const [isCropping, setCropping] = useState(false);
  const [broken, setBroken] = useState<string | null>(null);

  const ground = useRef<HTMLDivElement>(null);
  useSameMiddle(ground, Math.max(1, zoom.zoom));

  const isCut = Boolean(saved?.croppedUrl);
  const picture = isCut ? cut : whole;
  const isBroken = picture.failed || (broken !== null && broken === picture.url);
  useWindowEvents({ 'qv:servidor-de-vuelta': () => isBroken && onServerBack() });
  const image = {
    src: picture.url ?? '',
    alt: file.file_name || traducir('imagen'),
    draggable: false,
    onError: () => setBroken(picture.url),
  };
  const hasCrop = Boolean(saved?.crop || saved?.croppedUrl);
  return (
    <div className={styles.view}>
      <div
        ref={ground}
        className={styles.ground}
        data-see-through={SEE_THROUGH.test(file.mime_type || file.file_url) || undefined}
      >
        <div className={styles.zoomed} style={{ '--zoom': zoom.zoom } as CSSProperties}>
          {isBroken ? (
            <p className={styles.failed}>{traducir('No se pudo cargar la imagen.')}</p>
          ) : !saved || !picture.url ? (
            // Until the crop is known nothing shows: the whole picture would flash before it.
            saved && (
              <p className={styles.loading}>
                <Spinner /> {traducir('Cargando imagen…')}
              </p>
            )
          ) : isCut || !saved.crop ? (
            <img {...image} alt={image.alt} />
          ) : (
            <CroppedImage {...image} crop={saved.crop} />
          )}
        </div>
      </div>
      {isCropping && whole.url && (
        <ImageCropper
          src={whole.url}
          initialCrop={saved?.crop}
          onCancel={() => setCropping(false)}
          onApply={(crop) => {
            setCropping(false);
            void applyCrop(crop, whole.url);
          }}
        />
      )}
      {isApplying && (
        <div className={styles.applying}>
          <Spinner size="lg" />
          {traducir('Aplicando recorte…')}
        </div>
      )}
      {!isCropping && (
        <ViewerTools {...shown}>
          <ZoomControls {...zoom} />
          {canCrop && (
            <IconButton
              label={hasCrop ? traducir('Ajustar recorte') : traducir('Recortar imagen')}
              size="sm"
              disabled={isApplying}
              onClick={() => setCropping(true)}
            >
              {isApplying ? (
                <Spinner size="xs" />
              ) : (
                <Crop size={15} color={hasCrop ? 'var(--blue)' : 'currentColor'} />
              )}
            </IconButton>
          )}
        </ViewerTools>
      )}
    </div>
  );
}

/** What is in the middle stays there while its ground gets larger or smaller. */
function useSameMiddle(ground: RefObject<HTMLElement | null>, size: number) {
  const before = useRef(size);
  useLayoutEffect(() => {
    const area = ground.current;
    const growth = size / before.current;
    before.current = size;
    if (!area || growth === 1) return;
    const moved = (start: number, length: number) => (start + length / 2) * growth - length / 2;
    area.scrollTo({
      left: moved(area.scrollLeft, area.clientWidth),
      top: moved(area.scrollTop, area.clientHeight),
    });
  }, [ground, size]);
}

/** Nothing until it is signed: the stored address alone opens nothing. */
function useImage({ file, workspaceId }: Shown, address: string) {
  const { getToken } = useAuth();
  const { url, resolviendo } = useSignedUrl(address, file.workspace_id || workspaceId, getToken);
  const isOriginal = address === file.file_url;
  return useDisplayableImage(resolviendo ? null : url, isOriginal ? file : { file_url: address });
}
