export {
  activateAudioSession,
  CAPTURE_CONSTRAINTS,
  deactivateAudioSession,
} from './capture';
export {
  type DecodedAudio,
  decodeAudioTo16k,
  decodeBlobsTo16k,
  resetDecodeContext,
} from './decode';
export {
  buildCaptureGraph,
  type CaptureGraph,
  type CaptureMeasurement,
  type SourceName,
} from './graph';
export { encodeWavPcm16 } from './wav';
