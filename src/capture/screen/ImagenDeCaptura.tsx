import { useState } from 'react';
import { traducir } from '../../i18n';
import { VisorDeCaptura } from '../../ui/kit';
import styles from './ImagenDeCaptura.module.css';

/** What the screen showed at a moment of a meeting. A click shows it large. */
export function ImagenDeCaptura({ src, time }: { src: string; time: string }) {
  const [isOpen, setOpen] = useState(false);
  const alt = traducir('Captura {{hora}}', { hora: time });
  return (
    <>
      <button
        type="button"
        className={styles.capture}
        title={traducir('Click para ver en grande')}
        onClick={() => setOpen(true)}
      >
        <img src={src} alt={alt} />
      </button>
      {isOpen && (
        <VisorDeCaptura
          src={src}
          alt={alt}
          caption={traducir('Captura de pantalla — {{hora}}', { hora: time })}
          onClose={() => setOpen(false)}
        />
      )}
    </>
  );
}
