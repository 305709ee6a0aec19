import { fft, N_ECO } from '../../capture/audio/fft';
import type { EchoState } from '../../capture/audio/messages';
import { DelaySearch, HISTORIA_REF, RETRASO_MIC } from './delaySearch';
import { BINS_ECO, Spectra, speechBins, ventana } from './spectra';

const SALTO_ECO = N_ECO / 2;
const HISTORIA_MIC = RETRASO_MIC + 1;
const COLA = 4 * N_ECO;

const PISO_ECO = 0.03;
const ENTRAR_COHERENCIA = 0.16;
const SALIR_COHERENCIA = 0.07;
const PARECIDO_MINIMO = 0.08;
const ESPERA_PARA_SOLTAR = 400;
const ESTABLE_PARA_DETECTAR = 40;
/** A higher value takes away more of the echo, and more of the voice that speaks over it. */
const SOBRE_ESTIMAR = 1.8;

/**
 * Takes the system's sound out of the microphone, as far as loudspeakers bring it there. With headphones
 * the microphone passes as it is. It always comes out 13 frames of 512 samples late.
 */
export class SupresorDeEco {
  private readonly entMic = new Float64Array(N_ECO);
  private readonly entRef = new Float64Array(N_ECO);
  private llenas = SALTO_ECO;
  private readonly solape = new Float64Array(N_ECO);
  private readonly cola = new Float32Array(COLA);
  private colaLee = 0;
  private colaEscribe = N_ECO;

  private readonly speech: [from: number, to: number];
  private readonly mic: Spectra;
  private readonly ref: Spectra;
  private readonly search: DelaySearch;
  private t = 0;

  private readonly sxyR = new Float64Array(BINS_ECO);
  private readonly sxyI = new Float64Array(BINS_ECO);
  private readonly sxx = new Float64Array(BINS_ECO).fill(1e-9);
  private readonly syy = new Float64Array(BINS_ECO).fill(1e-9);
  private readonly eco = new Float64Array(BINS_ECO);
  private readonly gan = new Float64Array(BINS_ECO).fill(1);
  private readonly outRe = new Float64Array(N_ECO);
  private readonly outIm = new Float64Array(N_ECO);

  private coherencia = 0;
  private detectado = false;
  private sinEco = 0;
  private fuerza = 0;
  private tramos = 0;
  private tramosConEco = 0;
  private sumaAtenuacion = 0;
  private cuentaAtenuacion = 0;

  constructor(private readonly rate: number) {
    this.speech = speechBins(rate);
    this.mic = new Spectra(HISTORIA_MIC, ...this.speech);
    this.ref = new Spectra(HISTORIA_REF, ...this.speech);
    this.search = new DelaySearch(this.ref);
  }

  procesar(mic: Float32Array, ref: Float32Array | undefined, salida: Float32Array): void {
    for (let at = 0; at < mic.length; at++) {
      this.entMic[this.llenas] = mic[at] as number;
      this.entRef[this.llenas] = ref?.[at] ?? 0;
      this.llenas += 1;
      if (this.llenas === N_ECO) {
        this.tramo();
        this.entMic.copyWithin(0, SALTO_ECO);
        this.entRef.copyWithin(0, SALTO_ECO);
        this.llenas = SALTO_ECO;
      }
      salida[at] = this.cola[this.colaLee] as number;
      this.colaLee = (this.colaLee + 1) % COLA;
    }
  }

  estado(): EchoState {
    const { tramos, cuentaAtenuacion, search } = this;
    return {
      detectado: this.detectado,
      fuerza: this.fuerza,
      retardoMs: Math.round(((search.retardo - RETRASO_MIC) * SALTO_ECO * 1000) / this.rate),
      coherencia: this.coherencia,
      parecido: search.parecido,
      porcentajeConEco: tramos ? Math.round((this.tramosConEco / tramos) * 100) : 0,
      atenuacionDb: cuentaAtenuacion ? this.sumaAtenuacion / cuentaAtenuacion : 0,
    };
  }

  private tramo(): void {
    const { mic, ref, search, t } = this;
    mic.guardar(this.entMic, t);
    ref.guardar(this.entRef, t);
    const micRow = (t + 1) % HISTORIA_MIC;
    if (t >= HISTORIA_REF) {
      const huella = mic.huella[micRow] as number;
      if (search.buscar(huella, Boolean(mic.activa[micRow]), t, this.detectado)) {
        this.sxyR.fill(0);
        this.sxyI.fill(0);
      }
    }
    const refRow = (t + HISTORIA_REF - search.retardo) % HISTORIA_REF;
    const isRefActive = Boolean(ref.activa[refRow]);
    this.estimar(micRow * BINS_ECO, refRow * BINS_ECO, isRefActive);
    this.decidir();
    this.suprimir(micRow * BINS_ECO, isRefActive);
    this.emitir();
    this.t += 1;
  }

  /** How much of each bin the late reference explains. */
  private estimar(micAt: number, refAt: number, isRefActive: boolean): void {
    const { mic, ref, sxyR, sxyI, sxx, syy, eco } = this;
    const [from, to] = this.speech;
    let coherence = 0;
    for (let k = 0; k < BINS_ECO; k++) {
      const mRe = mic.re[micAt + k] as number;
      const mIm = mic.im[micAt + k] as number;
      const rRe = ref.re[refAt + k] as number;
      const rIm = ref.im[refAt + k] as number;
      const refPower = rRe * rRe + rIm * rIm;
      if (isRefActive) {
        sxyR[k] = towards(sxyR[k] as number, mRe * rRe + mIm * rIm, 0.04);
        sxyI[k] = towards(sxyI[k] as number, mIm * rRe - mRe * rIm, 0.04);
        sxx[k] = towards(sxx[k] as number, mRe * mRe + mIm * mIm, 0.04);
        syy[k] = towards(syy[k] as number, refPower, 0.04);
      }
      const cross = (sxyR[k] as number) ** 2 + (sxyI[k] as number) ** 2;
      const power = syy[k] as number;
      if (k >= from && k < to) coherence += cross / ((sxx[k] as number) * power + 1e-20);
      const explained = SOBRE_ESTIMAR * (cross / (power * power + 1e-20)) * refPower;
      const echo = Math.max(explained, (eco[k] as number) * 0.72);
      // Numbers next to nothing are slow to reckon with.
      eco[k] = echo < 1e-30 ? 0 : echo;
    }
    this.coherencia = towards(this.coherencia, coherence / (to - from), 0.05);
  }

  private decidir(): void {
    const { search, coherencia } = this;
    if (!this.detectado) {
      this.detectado =
        search.estable > ESTABLE_PARA_DETECTAR &&
        coherencia > ENTRAR_COHERENCIA &&
        search.parecido > PARECIDO_MINIMO;
    } else {
      this.sinEco = coherencia < SALIR_COHERENCIA ? this.sinEco + 1 : 0;
      if (this.sinEco > ESPERA_PARA_SOLTAR) {
        this.detectado = false;
        this.sinEco = 0;
      }
    }
    const step = this.detectado ? 0.03 : -0.01;
    this.fuerza = Math.max(0, Math.min(1, this.fuerza + step));
    this.tramos += 1;
    if (this.detectado) this.tramosConEco += 1;
  }

  private suprimir(micAt: number, isRefActive: boolean): void {
    const { mic, eco, gan, outRe, outIm, fuerza } = this;
    let before = 0;
    let after = 0;
    for (let k = 0; k < BINS_ECO; k++) {
      const re = mic.re[micAt + k] as number;
      const im = mic.im[micAt + k] as number;
      const power = re * re + im * im + 1e-14;
      const target = Math.max(PISO_ECO, 1 - (eco[k] as number) / power);
      const own = gan[k] as number;
      // Down at once and up slowly, so that the echo doesn't flicker back.
      gan[k] = target < own ? target : towards(own, target, 0.35);
      const g = 1 - fuerza * (1 - (gan[k] as number));
      outRe[k] = re * g;
      outIm[k] = im * g;
      if (k > 0 && k < N_ECO / 2) {
        outRe[N_ECO - k] = re * g;
        outIm[N_ECO - k] = -im * g;
      }
      before += power;
      after += power * g * g;
    }
    if (fuerza <= 0 || !isRefActive) return;
    this.sumaAtenuacion += 10 * Math.log10(before / (after + 1e-14));
    this.cuentaAtenuacion += 1;
  }

  private emitir(): void {
    const { outRe, solape } = this;
    fft(outRe, this.outIm, true);
    for (let at = 0; at < N_ECO; at++) {
      solape[at] = (solape[at] as number) + (outRe[at] as number) * (ventana[at] as number);
    }
    for (let at = 0; at < SALTO_ECO; at++) {
      this.cola[this.colaEscribe] = solape[at] as number;
      this.colaEscribe = (this.colaEscribe + 1) % COLA;
    }
    solape.copyWithin(0, SALTO_ECO);
    solape.fill(0, SALTO_ECO);
  }
}

const towards = (value: number, target: number, share: number) => value + (target - value) * share;
