export {
  type MirrorAction,
  type RecordingMirror,
  RecordingMirrorContext,
  type RecordingPresence,
  type SourceCallbacks,
  type SourceMeta,
  type SourceState,
  useRecordingMirror,
} from './RecordingMirrorContext';
export { RecordingSessionProvider } from './RecordingSessionProvider';
