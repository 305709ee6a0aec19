/** Some seconds of a humming sound. */
export function sound(seconds: number, rate = 16_000): Blob {
  const length = seconds * rate;
  const wave = new DataView(new ArrayBuffer(44 + length * 2));
  const write = (at: number, text: string) => {
    for (const [index, letter] of [...text].entries())
      wave.setUint8(at + index, letter.charCodeAt(0));
  };
  write(0, 'RIFF');
  wave.setUint32(4, 36 + length * 2, true);
  write(8, 'WAVEfmt ');
  wave.setUint32(16, 16, true);
  wave.setUint16(20, 1, true);
  wave.setUint16(22, 1, true);
  wave.setUint32(24, rate, true);
  wave.setUint32(28, rate * 2, true);
  wave.setUint16(32, 2, true);
  wave.setUint16(34, 16, true);
  write(36, 'data');
  wave.setUint32(40, length * 2, true);
  for (let at = 0; at < length; at += 1) {
    wave.setInt16(44 + at * 2, Math.sin(at / 20) * 9000, true);
  }
  return new Blob([wave], { type: 'audio/wav' });
}
