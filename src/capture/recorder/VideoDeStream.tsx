import { useEffect, useRef } from 'react';
import styles from './recorder.module.css';

/** What a shared screen or a camera shows at this moment. */
export function VideoDeStream({ stream }: { stream: MediaStream }) {
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    const element = video.current;
    if (!element) return;
    element.srcObject = stream;
    // A browser may refuse to play; the first image shows all the same.
    element.play().catch(() => {});
    return () => {
      element.srcObject = null;
    };
  }, [stream]);
  return <video ref={video} className={styles.video} autoPlay muted playsInline />;
}
