/** What the worker needs to tell voices apart. */
export const SEGMENTATION = 'onnx-community/pyannote-segmentation-3.0';
export const EMBEDDING = 'onnx-community/wespeaker-voxceleb-resnet34-LM';

let looking: Promise<void> | null = null;
let hasAll = false;

/** Asks once whether this server has the models. Before that is known, nobody is told apart. */
export function lookForSpeakerModels(): Promise<void> {
  looking ??= Promise.all([SEGMENTATION, EMBEDDING].map(isThere)).then(
    (found) => {
      hasAll = found.every(Boolean);
    },
    () => {
      looking = null;
    },
  );
  return looking;
}

export const detectsSpeakers = (): boolean => hasAll;

const isThere = async (model: string) =>
  (await fetch(`/models/${model}/onnx/model.onnx`, { method: 'HEAD' })).ok;
