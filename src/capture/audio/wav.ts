const HEADER_BYTES = 44;

/** Mono, 16 bits a sample. */
export function encodeWavPcm16(samples: Float32Array, rate = 16_000): Blob {
  const dataBytes = samples.length * 2;
  const wave = new DataView(new ArrayBuffer(HEADER_BYTES + dataBytes));
  const name = (at: number, text: string) => {
    for (let index = 0; index < text.length; index++) {
      wave.setUint8(at + index, text.charCodeAt(index));
    }
  };
  name(0, 'RIFF');
  wave.setUint32(4, 36 + dataBytes, true);
  name(8, 'WAVEfmt ');
  wave.setUint32(16, 16, true);
  wave.setUint16(20, 1, true);
  wave.setUint16(22, 1, true);
  wave.setUint32(24, rate, true);
  wave.setUint32(28, rate * 2, true);
  wave.setUint16(32, 2, true);
  wave.setUint16(34, 16, true);
  name(36, 'data');
  wave.setUint32(40, dataBytes, true);
  for (const [index, sample] of samples.entries()) {
    const limited = Math.max(-1, Math.min(1, sample));
    wave.setInt16(HEADER_BYTES + index * 2, limited * (limited < 0 ? 32_768 : 32_767), true);
  }
  return new Blob([wave], { type: 'audio/wav' });
}
