export default {
  'Descargar para macOS': 'Download for macOS',
  'Descargar para Windows': 'Download for Windows',
  'Descargar el APK': 'Download the APK',
};
