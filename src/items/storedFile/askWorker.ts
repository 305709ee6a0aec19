interface Asking {
  handedOver?: Transferable[];
  /** A foreign file may be made to keep a worker busy for ever. */
  longest?: number;
}

/** Has a worker do one thing. */
export function askWorker<Answer>(
  worker: Worker,
  question: unknown,
  { handedOver = [], longest = 20_000 }: Asking = {},
): Promise<Answer> {
  return new Promise<Answer>((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('It takes too long')), longest);
    worker.onmessage = ({ data }: MessageEvent<Answer>) => {
      clearTimeout(timer);
      resolve(data);
    };
    worker.onerror = ({ message }) => {
      clearTimeout(timer);
      reject(new Error(message));
    };
    worker.postMessage(question, handedOver);
  }).finally(() => worker.terminate());
}
