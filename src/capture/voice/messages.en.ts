export default {
  '5 frases': '5 sentences',
  'Al registrarla aceptás que guardemos una huella numérica de tu voz para reconocerte en tus recaps. El audio de las frases no se guarda. La podés borrar cuando quieras.':
    'By enrolling it you agree that we store a numeric fingerprint of your voice, to recognize you in your recaps. The audio of the sentences is not kept. You can delete it whenever you like.',
  'Armando tu huella de voz…': 'Making your voice fingerprint…',
  'Con tu voz registrada, en tus recaps lo que decís vos queda marcado como «Yo», y lo que te comprometés a hacer queda a tu nombre; lo que le pedís a otro, no.':
    'With your voice enrolled, what you say in your recaps is marked “Yo”, and what you commit to is put down in your name; what you ask of others is not.',
  Cortar: 'Stop',
  'El audio no se guarda': 'The audio is not kept',
  'En este servidor todavía no se puede: falta el modelo que reconoce voces.':
    'Not possible on this server yet: the model that recognizes voices is missing.',
  'Enseñale tu voz a Quorvanelle': 'Teach Quorvanelle your voice',
  'Esa frase no se parece a las demás: puede que haya hablado alguien más o que hubiera ruido. Leela de nuevo.':
    'That sentence sounds unlike the others: somebody else may have spoken, or there was noise. Read it again.',
  'Esa frase quedó muy corta. Leela de nuevo, completa.':
    'That sentence was too short. Read it again, all of it.',
  Frase: 'Sentence',
  'Hacé clic y leé la frase en voz alta, con tu forma normal de hablar':
    'Click and read the sentence aloud, the way you normally speak',
  'Leé la frase y hacé clic para cortar': 'Read the sentence and click to stop',
  'Listo. Desde el próximo recap, lo que digas vos va a quedar marcado como «Yo».':
    'Done. From the next recap on, what you say will be marked “Yo”.',
  'No se pudo abrir el micrófono. Revisá el permiso en la configuración del sistema.':
    "The microphone could not be opened. Check its permission in the system's settings.",
  'No se pudo borrar tu voz. Probá de nuevo en un rato.':
    'Your voice could not be deleted. Try again in a while.',
  'No se pudo guardar tu voz. Probá de nuevo en un rato.':
    'Your voice could not be saved. Try again in a while.',
  'Son unos segundos. Todo pasa en tu compu.': 'A few seconds. It all happens on your computer.',
  'Un minuto': 'One minute',
  'Voz registrada': 'Voice enrolled',
  'Y en las reuniones donde hablás, el recap suma la pestaña «Vos»: cómo te fue y en qué mejorar.':
    'And in meetings where you speak, the recap gets the tab “You”: how you did and what to improve.',
  'Ésta es tu huella de voz': 'This is your voice fingerprint',
};
