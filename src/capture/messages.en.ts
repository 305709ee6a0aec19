export default {
  'Acá solo podés leer: para grabar, abrí otro workspace.':
    'You can only read here: to record, open another workspace.',
  'De {{desde}} a {{hasta}} la computadora estuvo dormida: lo que se dijo en ese rato no se grabó.':
    'From {{desde}} to {{hasta}} the computer was asleep: what was said meanwhile wasn’t recorded.',
  'El modelo de voz se está descargando ({{percent}} %) — la grabación continúa y se transcribe apenas llegue.':
    'The speech model is being downloaded ({{percent}}%) — the recording goes on and will be transcribed as soon as it is there.',
  'El modelo de voz se está descargando ({{percent}} %). Apenas llegue, acá van a estar tus palabras.':
    'The speech model is being downloaded ({{percent}}%). As soon as it is there, your words will be here.',
  'No se escuchó a nadie en la grabación.': 'Nobody was heard in the recording.',
  'No se escuchó a nadie en la grabación. Tus notas quedaron en el recap.':
    'Nobody was heard in the recording. Your notes are in the recap.',
  'No se pudo pasar a texto lo que dijiste.': 'What you said couldn’t be turned into text.',
  'Hay una grabación en curso': 'A recording is under way',
  'El navegador solo deja grabar en direcciones seguras: abrí Quorvanelle con https o en la misma máquina.':
    'The browser only lets you record on secure addresses: open Quorvanelle over https or on the same machine.',
  'La captura de audio se interrumpió. Finalizando y guardando el recap…':
    'The audio capture was interrupted. Finishing and saving the recap…',
  'La fuente de audio se desconectó. Finalizando y guardando el recap…':
    'The audio source was disconnected. Finishing and saving the recap…',
  'La grabación se detuvo sola: llegó al máximo de 4 horas.':
    'The recording stopped by itself: it reached the maximum of 4 hours.',
  'No se capturó audio del sistema. Al compartir, elegí una pestaña/pantalla y activá "Compartir audio", o usá 🎤 Mic.':
    'No system audio was captured. When sharing, choose a tab/screen and turn on "Share audio", or use 🎤 Mic.',
  'No se capturó audio.': 'No audio was captured.',
  'No se pudo acceder al micrófono: ': 'The microphone could not be accessed: ',
  'el navegador no tiene permiso. Habilitalo junto a la dirección.':
    'the browser has no permission. Allow it next to the address.',
  'no hay ninguno conectado.': 'none is connected.',
  'lo está usando otra aplicación.': 'another application is using it.',
  'No se pudo capturar la pantalla/sistema: ': 'The screen/system could not be captured: ',
  'No se pudo continuar la captura de audio. Finalizando y guardando el recap…':
    'The audio capture could not go on. Finishing and saving the recap…',
  'No se pudo crear el recap': 'The recap could not be created',
  'No se pudo guardar el recap: copiá la transcripción antes de cerrar.':
    'The recap could not be saved: copy the transcript before you close.',
  'Renovando la sesión — la grabación continúa sin perder audio…':
    'Renewing the session — the recording goes on without losing audio…',
  'Sin acceso a Screen Recording — habilitalo en Configuración del Sistema y volvé a intentar.':
    'No access to Screen Recording — allow it in System Settings and try again.',
  'Sin acceso al micrófono — habilitalo en Configuración del Sistema y volvé a intentar.':
    'No access to the microphone — allow it in System Settings and try again.',
  'Sin audio del sistema — verificá permisos de Screen Recording en System Settings.':
    'No system audio — check the Screen Recording permission in System Settings.',
  'Se desconectó el micrófono: la grabación sigue con «{{n}}».':
    'The microphone was disconnected: the recording goes on with “{{n}}”.',
  'Se desconectó el micrófono: se graba solo el sonido del sistema. Conectá otro y se suma solo.':
    'The microphone was disconnected: only the system’s sound is being recorded. Connect another one and it joins by itself.',
  'No se escucha nada: se desconectó el micrófono. Conectá otro para seguir grabando.':
    'Nothing can be heard: the microphone was disconnected. Connect another one to go on recording.',
  'Se dejó de compartir el sonido: se graba solo el micrófono.':
    'The sound is no longer shared: only the microphone is being recorded.',
  'El navegador detuvo la mezcla de sonido: se graba el micrófono tal como llega.':
    'The browser stopped mixing the sound: the microphone is recorded as it is.',
  'Sin conexión — la grabación continúa y se retomará automáticamente…':
    'Offline — the recording goes on and will catch up by itself…',
  'Sin respuesta del servidor — reintentando sin perder audio…':
    'No answer from the server — trying again without losing audio…',
  'Transcripción saturada (límite del proveedor) — reintentando en unos segundos…':
    "Transcription is overloaded (the provider's limit) — trying again in a few seconds…",
  'El audio espera y lo seguimos intentando.': 'The audio waits, and we keep trying.',
};
