import { type KeyboardEvent, type PointerEvent, useRef, useState } from 'react';
import { traducir } from '../../../i18n';
import type { CropRect } from '../../../records/storage';
import { Button } from '../../../ui/Button';
import { draggedCrop, FIRST_CROP, type Grip, HANDLES, storedCrop } from './cropRect';
import styles from './ImageCropper.module.css';

interface ImageCropperProps {
  src: string;
  initialCrop: CropRect | null | undefined;
  /** With null the picture is whole again. */
  onApply: (crop: CropRect | null) => void;
  onCancel: () => void;
}

const KEYS: Record<string, [number, number]> = {
  ArrowLeft: [-0.01, 0],
  ArrowRight: [0.01, 0],
  ArrowUp: [0, -0.01],
  ArrowDown: [0, 0.01],
};

const percent = (share: number) => `${share * 100}%`;

/** A rectangle over a picture, which is moved and drawn larger by its corners. */
export function ImageCropper({ src, initialCrop, onApply, onCancel }: ImageCropperProps) {
  const [crop, setCrop] = useState(initialCrop?.w ? initialCrop : FIRST_CROP);
  const [ratio, setRatio] = useState<number>();
  const picture = useRef<HTMLDivElement>(null);
  const dragged = useRef<{ crop: CropRect; x: number; y: number; box: DOMRect } | null>(null);

  const grip = (kind: Grip) => ({
    onPointerDown(event: PointerEvent<HTMLElement>) {
      if (event.button !== 0 || !picture.current) return;
      event.stopPropagation();
      event.currentTarget.setPointerCapture(event.pointerId);
      const box = picture.current.getBoundingClientRect();
      dragged.current = { crop, x: event.clientX, y: event.clientY, box };
    },
    onPointerMove(event: PointerEvent) {
      const start = dragged.current;
      if (!start) return;
      event.stopPropagation();
      const dx = (event.clientX - start.x) / start.box.width;
      const dy = (event.clientY - start.y) / start.box.height;
      setCrop(draggedCrop(start.crop, kind, dx, dy));
    },
    onLostPointerCapture() {
      dragged.current = null;
    },
    onKeyDown(event: KeyboardEvent) {
      const step = KEYS[event.key];
      if (!step) return;
      event.preventDefault();
      event.stopPropagation();
      setCrop(draggedCrop(crop, kind, ...step));
    },
  });

  return (
    <div className={styles.cropper}>
      <div className={styles.room}>
        <div
          ref={picture}
          className={styles.picture}
          style={
            ratio ? { aspectRatio: ratio, width: `min(100cqw, ${100 * ratio}cqh)` } : undefined
          }
        >
          <img
            src={src}
            alt=""
            draggable={false}
            onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) =>
              setRatio(naturalWidth / naturalHeight || 1)
            }
          />
          {ratio && (
            <div
              className={styles.crop}
              role="application"
              aria-label={traducir('Parte de la imagen que se muestra')}
              // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys move it.
              tabIndex={0}
              style={{
                left: percent(crop.x),
                top: percent(crop.y),
                width: percent(crop.w),
                height: percent(crop.h),
              }}
              {...grip('move')}
            >
              {HANDLES.map((handle) => (
                <button
                  key={handle}
                  type="button"
                  data-corner={handle}
                  aria-label={traducir('Esquina del recorte')}
                  className={styles.handle}
                  {...grip(handle)}
                />
              ))}
            </div>
          )}
        </div>
      </div>
      <div className={styles.buttons}>
        <Button size="sm" variant="quiet" onClick={() => onApply(null)}>
          {traducir('Quitar recorte')}
        </Button>
        <Button size="sm" onClick={onCancel}>
          {traducir('Cancelar')}
        </Button>
        <Button size="sm" variant="primary" onClick={() => onApply(storedCrop(crop))}>
          {traducir('Aplicar recorte')}
        </Button>
      </div>
    </div>
  );
}
