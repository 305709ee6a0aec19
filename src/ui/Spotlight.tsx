import { useEffect, useState } from 'react';
import { type Box, boxOf } from './floating';
import { Portal } from './Portal';
import styles from './Spotlight.module.css';

interface SpotlightProps {
  /** What stays lit. Everything around it is dimmed, and can still be pressed. */
  around: Element | null;
  zIndex: number;
}

export function Spotlight({ around, zIndex }: SpotlightProps) {
  const [box, setBox] = useState<Box | null>(null);
  useEffect(() => {
    if (!around) return;
    const measure = () => setBox(boxOf(around));
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(around);
    window.addEventListener('resize', measure);
    return () => {
      observer.disconnect();
      window.removeEventListener('resize', measure);
    };
  }, [around]);
  if (!around || !box) return null;
  const { left, top, width, height } = box;
  return (
    <Portal>
      <div className={styles.light} style={{ left, top, width, height, zIndex }} />
    </Portal>
  );
}
