export default {
  'Hay una grabación en curso. Si actualizás ahora, se corta y el resto de la reunión no se transcribe. ¿Actualizar igual?':
    'A recording is in progress. If you update now, it stops and the rest of the meeting is not transcribed. Update anyway?',
};
