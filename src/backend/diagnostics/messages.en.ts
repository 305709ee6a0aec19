export default {
  'líneas de consola': 'console lines',
  'requests con problema': 'problem requests',
  acciones: 'actions',
  'cambios de pantalla': 'screen changes',
  crashes: 'crashes',
};
