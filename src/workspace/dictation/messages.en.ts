/**
 * Gives the English for texts that the dictation components pass to traducir. The Spanish text is
 * itself the key, so a change there, even of an accent or the '…', has to be made here too.
 */
export default {
  'Decilo o escribilo': 'Say it or type it',
  Dictar: 'Dictate',
  'Abriendo el micrófono…': 'Opening the microphone…',
  'Te escucho…': 'Listening…',
  Listo: 'Done',
  'Pasando a texto…': 'Turning it into text…',
  'No te escuché': 'I didn’t hear you',
  'En este workspace solo podés leer.': 'You can only read in this workspace.',

  'Pedírselo a Quorvanelle': 'Ask Quorvanelle',
  'Esto es lo que haría': 'This is what I would do',
  Hacerlo: 'Do it',
  'No todo se pudo hacer': 'Not everything could be done',
};
