import { useEffect, useMemo, useState } from 'react';
import { ImagenDeCaptura, leerCapturaGuardada } from '../../../capture/screen';
import { traducir } from '../../../i18n';
import { useOpenRecap } from '../context';
import { screenBlocks, secondsOf } from './screenBlocks';
import styles from './TranscriptTab.module.css';

/** What was on the screen during the meeting. */
export function ScreenTab({ description }: { description: string }) {
  const blocks = useMemo(() => screenBlocks(description), [description]);
  return (
    <div className={styles.scroll}>
      <div className={styles.screens}>
        <p>
          {traducir(
            'Análisis de pantalla con IA cada ~30 segundos, sincronizado con la transcripción de audio',
          )}
        </p>
        {blocks.map(({ time, text }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a text has no other places.
          <div key={index} className={styles.screen}>
            {time && <span className={styles.time}>{time}</span>}
            <p>{text}</p>
            {time && <CaptureImage time={time} />}
          </div>
        ))}
      </div>
    </div>
  );
}

/** The picture itself, where this device still has it. */
function CaptureImage({ time }: { time: string }) {
  const { recap } = useOpenRecap();
  const [image, setImage] = useState<string | null>(null);
  useEffect(() => {
    let isCurrent = true;
    void leerCapturaGuardada(recap.id, secondsOf(time)).then((found) => {
      if (isCurrent) setImage(found);
    });
    return () => {
      isCurrent = false;
    };
  }, [recap.id, time]);

  return image && <ImagenDeCaptura src={image} time={time} />;
}
