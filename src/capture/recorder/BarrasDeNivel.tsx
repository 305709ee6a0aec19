import { useEffect, useRef } from 'react';
import { nivelDeOnda } from '../voice/levels';

const DRAWN_EVERY_MS = 80;
const LOWEST = 3;

interface BarrasDeNivelProps {
  /** Of what is recorded; without any the bars rest. */
  analysers: readonly (AnalyserNode | null | undefined)[];
  /** Any CSS colour. */
  color: string;
  bars?: number;
  barW?: number;
  barH?: number;
  gap?: number;
}

/** How loud it was in the last moments, the newest at the right. Drawn by hand: it moves for hours. */
export function BarrasDeNivel(props: BarrasDeNivelProps) {
  const { analysers, color, bars = 20, barW = 3, barH = 30, gap = 2.5 } = props;
  const canvas = useRef<HTMLCanvasElement>(null);
  const [first, second] = analysers.filter((analyser) => analyser instanceof AnalyserNode);
  const width = bars * (barW + gap) - gap;

  useEffect(() => {
    const element = canvas.current;
    const context = element?.getContext('2d');
    if (!element || !context) return;
    const density = window.devicePixelRatio || 1;
    element.width = width * density;
    element.height = barH * density;
    context.scale(density, density);

    const levels: number[] = Array(bars).fill(0);
    const wave = new Uint8Array(512);
    const levelOf = (analyser: AnalyserNode | undefined) => {
      if (!analyser) return 0;
      analyser.getByteTimeDomainData(wave);
      return nivelDeOnda(wave);
    };
    const draw = () => {
      context.clearRect(0, 0, width, barH);
      context.fillStyle = getComputedStyle(element).color;
      for (const [index, level] of levels.entries()) {
        const height = LOWEST + level * (barH - LOWEST);
        context.globalAlpha = 0.35 + (0.65 * (index + 1)) / bars;
        context.beginPath();
        context.roundRect(index * (barW + gap), (barH - height) / 2, barW, height, barW / 2);
        context.fill();
      }
    };
    draw();
    if (!first) return;
    const timer = setInterval(() => {
      levels.shift();
      levels.push(Math.max(levelOf(first), levelOf(second)));
      // Nothing is drawn where nobody sees it.
      if (element.offsetParent && !document.hidden) draw();
    }, DRAWN_EVERY_MS);
    return () => clearInterval(timer);
  }, [first, second, bars, barW, barH, gap, width]);

  return (
    <canvas
      ref={canvas}
      style={{ color, width, height: barH }}
      data-resting={first ? undefined : ''}
    />
  );
}
