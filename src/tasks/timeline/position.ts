import { dayNumber } from '../../records/days';
import type { Eje } from './axis';

/** What a slide takes to cover most of its way. */
const SLIDE_MS = 90;

/**
 * Where in time the lanes are scrolled to, kept as the day at their left edge: however many days are
 * added before it, and however wide days get, the same ones stay in view.
 */
export class Posicion {
  private dia = 0;
  /** As it was set here: any other is somebody's scrolling. */
  private puesto = 0;
  private esPropia = false;
  private frame = 0;
  private meta = 0;
  private primero = 0;
  px = 1;

  constructor(private readonly grid: () => HTMLElement | null) {}

  /** The lanes were drawn anew. Until somebody takes them in hand they stand at `inicio`. */
  medir({ desde, px }: Eje, inicio: number): void {
    // The browser tells of scrolling only later.
    if (this.esPropia) this.seguir();
    this.primero = dayNumber(desde) ?? 0;
    this.px = px;
    this.ponerEn(this.esPropia ? this.dia : inicio);
  }

  /** For every scroll event. */
  seguir(): void {
    const grid = this.grid();
    if (!grid) return;
    const { scrollLeft: left, scrollWidth, clientWidth } = grid;
    // Shorter lanes can't be scrolled as far; nobody did that.
    const own = Math.min(this.puesto, scrollWidth - clientWidth);
    if (Math.abs(left - own) <= 1) return;
    this.tomar();
    this.puesto = left;
    this.dia = this.primero + left / this.px;
  }

  /** Somebody has the lanes in hand. */
  tomar(): void {
    this.detener();
    this.esPropia = true;
  }

  correr(dias: number): void {
    this.detener();
    this.dia += dias;
  }

  detener(): void {
    cancelAnimationFrame(this.frame);
    this.frame = 0;
  }

  /** Where a slide will end. */
  get destino(): number {
    return this.frame ? this.meta : this.dia;
  }

  /** Goes on where days are added on the way. */
  deslizar(meta: number): void {
    this.tomar();
    this.meta = meta;
    const isCalm = window.matchMedia('(prefers-reduced-motion: reduce)').matches;
    let before = performance.now();
    const step = (now: number) => {
      const share = isCalm ? 1 : 1 - Math.exp((before - now) / SLIDE_MS);
      before = now;
      const left = meta - this.dia;
      const isThere = Math.abs(left * (1 - share) * this.px) < 0.5;
      this.ponerEn(isThere ? meta : this.dia + left * share);
      this.frame = isThere ? 0 : requestAnimationFrame(step);
    };
    this.frame = requestAnimationFrame(step);
  }

  /** The moment at an offset into the visible lanes, in days. */
  momentoEn(x: number): number {
    return this.primero + ((this.grid()?.scrollLeft ?? 0) + x) / this.px;
  }

  private ponerEn(dia: number): void {
    const grid = this.grid();
    if (!grid) return;
    // Whole pixels keep thin lines sharp.
    grid.scrollLeft = Math.max(0, Math.round((dia - this.primero) * this.px));
    this.puesto = grid.scrollLeft;
    this.dia = dia;
  }
}
