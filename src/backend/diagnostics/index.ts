export {
  reportBoundaryError,
  reportClientError,
  reportVoiceShortcutFailure,
  setDiagnosticsUser,
  setDiagnosticsWorkspace,
} from './clientErrors';
export { installDiagnostics, installErrorCapture } from './install';
export { redactSecrets } from './redact';
export {
  buildDiagnosticReport,
  type DiagnosticContext,
  type DiagnosticReport,
  summarizeDiagnosticReport,
  trimDiagnosticReport,
} from './report';
