import { type CSSProperties, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { CropRect } from '../../../records/storage';
import { cutsAnything, pixelsOf } from './cropRect';

interface CroppedImageProps {
  src: string | null | undefined;
  crop: CropRect | null | undefined;
  alt?: string;
  className?: string | undefined;
  style?: CSSProperties;
  /** Of the drawn part alone. */
  imgStyle?: CSSProperties;
  onError?: () => void;
  onLoad?: () => void;
}

/** A picture of which only a part is shown, though it is stored whole. */
export function CroppedImage({ crop, imgStyle, ...image }: CroppedImageProps) {
  const { src, alt = '', style } = image;
  const place =
    src && crop && cutsAnything(crop) ? [src, crop.x, crop.y, crop.w, crop.h].join() : '';
  const [failed, setFailed] = useState('');
  const canvas = useRef<HTMLCanvasElement>(null);

  const draw = useEffectEvent((whole: HTMLImageElement) => {
    const context = canvas.current?.getContext('2d');
    if (crop && context) {
      const { sx, sy, sw, sh } = pixelsOf(crop, whole.naturalWidth, whole.naturalHeight);
      context.canvas.width = sw;
      context.canvas.height = sh;
      context.drawImage(whole, sx, sy, sw, sh, 0, 0, sw, sh);
    }
    image.onLoad?.();
  });
  useEffect(() => {
    if (!place || !src) return;
    const whole = new Image();
    whole.onload = () => draw(whole);
    whole.onerror = () => setFailed(place);
    whole.src = src;
    return () => {
      whole.onload = whole.onerror = null;
    };
  }, [place, src]);

  if (!place || failed === place) {
    return <img {...image} src={src ?? undefined} alt={alt} draggable={false} />;
  }
  const fitted = { display: 'block', maxWidth: '100%', maxHeight: '100%' };
  return (
    <canvas
      ref={canvas}
      role="img"
      aria-label={alt}
      className={image.className}
      style={{ ...fitted, ...style, ...imgStyle }}
    />
  );
}
