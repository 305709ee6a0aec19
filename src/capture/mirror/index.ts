export {
  type RecordingMirror,
  RecordingMirrorContext,
  type RecordingPresence,
  useRecordingMirror,
} from './RecordingMirrorContext';
export { RecordingSessionProvider } from './RecordingSessionProvider';
