export default {
  Lector: 'Reader',
  'Tu navegador no soporta la lectura por voz local.': "Your browser can't read aloud by itself.",
  'No hay texto para leer.': 'There is no text to read.',
  'No se pudo leer en voz alta.': "This couldn't be read aloud.",
  Posición: 'Position',
  Reproducir: 'Play',
  Pausar: 'Pause',
  Reiniciar: 'Restart',
  Velocidad: 'Speed',
  Voz: 'Voice',
  'Voz del sistema': 'System voice',
  'El sistema no ofrece ninguna voz': 'The system offers no voice',
};
