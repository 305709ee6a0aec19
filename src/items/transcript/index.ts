/** The transcript of a meeting, wherever it shows. */
export { AreaDeTranscripcion } from './AreaDeTranscripcion';
export { transcriptPlainText } from './lines';
export { TextoDeTranscripcion } from './TextoDeTranscripcion';
