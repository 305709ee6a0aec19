const LONGEST = 20_000;

/** Has a worker do one thing with a foreign file, which may be made to keep it busy for ever. */
export function askWorker<Answer>(
  worker: Worker,
  question: unknown,
  handedOver: Transferable[] = [],
): Promise<Answer> {
  return new Promise<Answer>((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('The file takes too long')), LONGEST);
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
