const RATE = 16_000;

/** Speech as models take it. */
export interface DecodedAudio {
  /** Mono. */
  samples: Float32Array;
  sampleRate: typeof RATE;
  durationSec: number;
}

let shared: AudioContext | null = null;

/** Rejects for a piece that can't be read on a second attempt either. */
export async function decodeAudioTo16k(blob: Blob): Promise<DecodedAudio> {
  const bytes = await blob.arrayBuffer();
  const decoded = await decode(bytes).catch(() => {
    resetDecodeContext();
    return decode(bytes);
  });
  const frames = Math.ceil(decoded.duration * RATE);
  const offline = new OfflineAudioContext(1, frames, RATE);
  const source = offline.createBufferSource();
  source.buffer = decoded;
  source.connect(offline.destination);
  source.start(0);
  const rendered = await offline.startRendering();
  return {
    samples: rendered.getChannelData(0).slice(),
    sampleRate: RATE,
    durationSec: decoded.duration,
  };
}

/** All that could be read, one after the other. */
export async function decodeBlobsTo16k(blobs: readonly Blob[]): Promise<DecodedAudio> {
  const pieces: Float32Array[] = [];
  for (const blob of blobs) {
    const decoded = await decodeAudioTo16k(blob).catch(() => null);
    if (decoded) pieces.push(decoded.samples);
  }
  const samples = new Float32Array(pieces.reduce((sum, { length }) => sum + length, 0));
  let at = 0;
  for (const piece of pieces) {
    samples.set(piece, at);
    at += piece.length;
  }
  return { samples, sampleRate: RATE, durationSec: samples.length / RATE };
}

export function resetDecodeContext(): void {
  shared?.close().catch(() => {});
  shared = null;
}

/** Decoding empties the bytes that it is given, so it gets a copy. */
function decode(bytes: ArrayBuffer): Promise<AudioBuffer> {
  if (!shared || shared.state === 'closed') shared = new AudioContext();
  return shared.decodeAudioData(bytes.slice(0));
}
