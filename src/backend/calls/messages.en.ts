/** The sentences with which the server refuses something. */
export default {
  'No pudimos mandarte el mail. Probá de nuevo en unos minutos.':
    "We couldn't send you the email. Please try again in a few minutes.",
  'Algo falló en el servidor. Probá de nuevo.': 'Something failed on the server. Please try again.',
  'El envío es demasiado grande.': 'That is too much to send at once.',
  'El envío se cortó.': 'The upload was cut off.',
  'El pedido no es JSON válido.': 'The request is not valid JSON.',
  'Falta la firma.': 'The signature is missing.',
  'Hay demasiados envíos a la vez.': 'Too much is being sent at once.',
  'La firma es otra.': 'The signature is another one.',
  'El pedido no es un formulario válido.': 'The request is not a valid form.',
  'El pedido trae algo que no se puede guardar.':
    'The request contains something that cannot be stored.',
  'La base de datos no responde. Probá de nuevo en un momento.':
    'The database is not answering. Try again in a moment.',
  'El servidor se quedó sin lugar para guardar.': 'The server has run out of storage space.',
  'Alguno de los datos no vale. Revisalos y probá de nuevo.':
    'Some of the details are not valid. Check them and try again.',
  'Ese nombre es demasiado largo': 'That name is too long',
  'Ingresá un email válido.': 'Enter a valid email.',
  'El comentario está vacío.': 'The comment is empty.',
  'Al pedido le faltan datos.': 'The request lacks some data.',
  'Faltan los datos del error.': 'The details of the error are missing.',
  'Faltan los mensajes.': 'The messages are missing.',
  'Faltan el workspace o la fecha.': 'The workspace or the date is missing.',
  'No existe.': 'This does not exist.',
  'No existe o ya no está.': 'This does not exist or is no longer there.',

  // Rights
  'No tenés acceso a este workspace.': "You don't have access to this workspace.",
  'Tu rol en este workspace no alcanza para hacer eso.':
    "Your role in this workspace doesn't allow that.",
  'Te lo compartieron sólo para ver.': 'It was shared with you for viewing only.',
  'Te compartieron el tablero sólo para ver.': 'The board was shared with you for viewing only.',
  'Ese tablero no está compartido con vos.': "That board isn't shared with you.",
  'Eso no está compartido con vos.': "That isn't shared with you.",
  'Eso lo decide quien te lo compartió.': 'That is up to whoever shared it with you.',
  'Para sumar gente, pedíselo a quien te lo compartió.':
    'To add people, ask whoever shared it with you.',
  'Ya lo tiene, y su permiso lo cambia quien se lo dio.':
    'They already have it, and only whoever gave it to them changes what they may do.',
  'Esa cuenta ya lo tiene: es de quien lo comparte.':
    'That account has it already: it belongs to whoever shares it.',
  'Sólo podés compartir con un team tuyo.': 'You can only share with a team of your own.',
  'Te llega por un team: para dejar de verlo, salí del team.':
    'It reaches you through a team: to stop seeing it, leave the team.',
  'No hay ninguna cuenta de Quorvanelle con ese email.':
    'There is no Quorvanelle account with that email address.',
  'Esa persona no está en el team.': "That person isn't in the team.",
  'El team es tuyo: no hace falta que te sumes.':
    "The team is yours: you don't need to add yourself.",
  'Ese team no existe o no es tuyo.': "That team doesn't exist or isn't yours.",
  'Ese team no existe o no estás en él.': "That team doesn't exist or you aren't in it.",
  'Este tablero no tiene condiciones: quien lo reciba vería todas las tareas del espacio.':
    'This board has no conditions: whoever gets it would see every task of the workspace.',
  'Este tablero trae tareas de ClickUp o Jira.': 'This board brings tasks from ClickUp or Jira.',
  'Esa tarea vive en otra herramienta: acá sólo se ve.':
    'That task lives in another tool: here it can only be seen.',
  'Una tarea de un tablero compartido la elimina su dueño.':
    'Only the owner of a shared board can delete its tasks.',
  'Ese tablero es de otra persona.': "That board is somebody else's.",
  'El tablero es demasiado grande.': 'The board is too big.',
  'Ese tablero ya no deja entrar tareas nuevas.': 'That board lets no new tasks in any more.',
  'Ese canal no existe.': 'That channel does not exist.',
  'Ese canal es de otra persona.': 'That channel belongs to somebody else.',
  'Ese canal no está abierto.': "That channel isn't open.",
  'Ese canal no muestra quién está.': "That channel doesn't show who is there.",
  'No podés escribir en ese canal.': "You can't write to that channel.",

  // Signing in
  'La sesión terminó. Volvé a entrar.': 'Your session has ended. Please sign in again.',
  'El ingreso ya se usó o venció.': 'This sign-in was already used or has expired.',
  'Ese ingreso no existe.': 'That sign-in does not exist.',
  'El proveedor no confirmó tu email.': "The provider didn't confirm your email.",
  'No se pudo comprobar tu identidad. Probá de nuevo.':
    'Your identity could not be checked. Please try again.',
  'No se puede volver a esa dirección después de entrar.':
    "Signing in can't lead back to that address.",
  'La aplicación que pide acceso no está registrada con esa dirección.':
    "The application that asks for access isn't registered with that address.",
  'Esa conexión ya no existe.': 'That connection no longer exists.',
  'La verificación en dos pasos ya está activa.': 'Two-step verification is already on.',
  'Esa verificación ya no está activa.': 'That verification is no longer on.',
  'Este código QR ya no sirve. Empezá de nuevo.': 'This QR code is no longer valid. Start again.',
  'Tu cuenta no tiene contraseña: escribí un código de tu app de autenticación.':
    'Your account has no password: enter a code from your authenticator app.',
  'Ese token no existe o ya fue revocado.': 'That token does not exist or was already revoked.',
  'Ese token fue revocado o no sirve para esto.':
    'That token was revoked, or is not good for this.',
  'Este token es de otro workspace.': 'This token belongs to another workspace.',
  'Ese código no vale o venció. Escribile de nuevo al bot.':
    'That code isn’t good, or has expired. Write to the bot again.',
  'Ese aporte no existe o ya se retiró.':
    'That contribution does not exist, or was taken back already.',
  'Este canal todavía no está configurado en el servidor.':
    "This channel isn't set up on the server yet.",

  // Documents and files
  'Esa carpeta no existe en este workspace.': "That folder isn't in this workspace.",
  'Un documento no puede quedar adentro de sí mismo.': "A document can't be inside itself.",
  'No hay nada que guardar: falta el contenido.':
    'There is nothing to save: the content is missing.',
  'Ese artefacto no existe o ya no está.': "That artifact doesn't exist, or is gone.",
  'Este servidor no recibe mails.': "This server doesn't receive mail.",
  'Esa versión no existe.': "That version doesn't exist.",
  'Eso no está publicado.': "That isn't published.",
  'Eso no está en la papelera.': "That isn't in the trash.",
  'Eso no es un estado de edición.': 'That is no editing state.',
  'Hay demasiados pedidos tuyos en marcha. Esperá a que terminen.':
    'Too many of your requests are under way. Wait until they are done.',
  'El texto es demasiado largo.': 'The text is too long.',
  'Es demasiado para una sola respuesta. Pedí menos a la vez.':
    'That is too much for one answer. Ask for less at a time.',
  'Un tablero puede tener hasta 50 condiciones.': 'A board can have up to 50 conditions.',
  'Eso es demasiado para mostrar quién está.': 'That is too much for showing who is there.',
  'No queda espacio para textos en este workspace: borrá alguno y probá de nuevo.':
    'There is no room left for texts in this workspace: delete one and try again.',
  'Ya tenés 200 workspaces tuyos: borrá alguno que no uses y probá de nuevo.':
    "You already own 200 workspaces: delete one that you don't use and try again.",
  'Juntos son demasiado largos para un solo recap.': 'Together they are too long for one recap.',
  'El link está incompleto.': 'The link is incomplete.',
  'Ese archivo no es una página.': 'That file is not a page.',
  'Ese archivo no existe.': 'That file does not exist.',
  'Ese archivo no está guardado.': "That file isn't stored.",
  'Ese archivo es de otra persona.': 'That file belongs to somebody else.',
  'Ese archivo es privado: se abre con una dirección firmada.':
    'That file is private: it opens with a signed address.',
  'Ese archivo no es de este workspace.': "That file isn't in this workspace.",
  'Esa imagen no es de este workspace.': "That image isn't in this workspace.",
  'Ese nombre de archivo no vale.': "That file name isn't valid.",
  'La dirección de ese archivo venció.': 'The address of that file has expired.',
  'La dirección no es la de ese archivo.': "The address isn't that file's.",
  'La dirección no es la del recorte.': "The address isn't the cut-out's.",
  'No tenés acceso a esos archivos.': "You don't have access to those files.",
  'No queda espacio para ese archivo: borrá alguno y probá de nuevo.':
    'There is no room left for that file: delete one and try again.',
  'Ya hay un archivo guardado ahí.': 'A file is already stored there.',
  'La foto tiene que ser JPG, PNG, WebP o GIF.': 'The picture has to be a JPG, PNG, WebP or GIF.',
  'La imagen no puede pasar de 5 MB.': "The image can't be larger than 5 MB.",

  // Recaps, days and tasks
  'Alguno de esos recaps ya no está: recargá para volver a intentar.':
    'One of those recaps is gone: reload to try again.',
  'Ese digest ya no está.': 'That digest is gone.',
  'Alguien más escribió en este documento.': 'Somebody else wrote in this document.',
  'Falta qué guardar en la nota.': 'There is nothing to save in the note.',
  'La nota cambió mientras se la analizaba.': 'The note changed while it was being analyzed.',
  'La nota de ese día no existe.': 'There is no note of that day.',
  'La aplicación pidió el acceso de una forma que no vale.':
    'The application asked for access in a way that is not valid.',
  'Alguien más escribió en este recap.': 'Somebody else has written in this recap.',
  'Tu parte cambió en otra pestaña.': 'Your part was changed in another tab.',
  'Alguien más escribió en ese día.': 'Somebody else wrote in that day.',
  'Ese día ya está cerrado: reabrilo para cambiar su nota.':
    'That day is already closed: reopen it to change its note.',
  'Este día ya está cerrado (already closed).': 'This day is already closed.',
  'Ese renglón ya no está en la nota.': 'That line is no longer in the note.',
  'Ese cierre ya no está.': 'That closing is gone.',
  'La tarea no existe o ya no está.': 'The task does not exist or is gone.',
  'La tarea no está en ese tablero.': "The task isn't on that board.",
  'Esa persona no está en ese tablero.': "That person isn't on that board.",
  'El tablero no existe o ya no está.': 'The board does not exist or is gone.',
  'Esta tarea no está en ClickUp ni en Jira.': "This task isn't in ClickUp or Jira.",
  'Ese comentario no es tuyo o ya no está.': "That comment isn't yours or is gone.",

  // Atlas
  'Falta el nombre de la etiqueta.': 'The name of the tag is missing.',
  'Esa etiqueta no existe o ya no está.': 'That tag does not exist or is gone.',
  'Son la misma etiqueta.': 'They are the same tag.',
  'Una etiqueta no se relaciona consigo misma.': "A tag can't be related to itself.",
  'Esa relación ya no está.': 'That relation is gone.',
  'El nombre de alguien del equipo se cambia en su perfil.':
    "A team member's name is changed in their profile.",
  'Esa persona es parte del equipo.': 'That person is part of the team.',
  'Otras personas verían también lo de la otra. Juntalas con «Mergear con otra etiqueta», que dice quiénes.':
    'Other people would see what is of the other one, too. Join them with “Merge with another tag”, which says who.',
  'Quién va a ver lo de las dos cambió mientras tanto. Fijate y probá de nuevo.':
    'Who will see what is of both changed in the meantime. Have a look, and try again.',
  'Esa persona ya es parte del equipo.': 'That person is already part of the team.',
  'Esa persona es parte del equipo: no puede ser otra cosa.':
    "That person is part of the team and can't be anything else.",
  'Son dos personas de este workspace.': 'They are two people of this workspace.',
  'Sólo una persona se vincula con una cuenta.': 'Only a person can be linked to an account.',
  'Esa invitación ya no está.': 'That invitation is gone.',

  'El digest termina antes de empezar.': 'The digest ends before it begins.',
  'Elegí desde qué día y hasta cuál.': 'Choose the first and the last day.',
  'Esa propuesta ya no está.': 'That proposal is gone.',
  'El resumen de este recap ya se está escribiendo.':
    'The summary of this recap is already being written.',
  'Este recap todavía no tiene nada que resumir.': 'This recap has nothing to sum up yet.',

  // Language model
  'Este servidor no tiene modelo de lenguaje: falta AI_URL.':
    'This server has no language model: AI_URL is not set.',
  'No se llega al modelo de lenguaje: revisá AI_URL.':
    "The language model can't be reached: check AI_URL.",
  'El modelo de lenguaje no acepta la clave: revisá AI_KEY.':
    "The language model doesn't accept the key: check AI_KEY.",
  'En esa dirección no hay tal modelo de lenguaje: revisá AI_URL y AI_MODEL.':
    'There is no such language model at that address: check AI_URL and AI_MODEL.',
  'El proveedor del modelo de lenguaje dice que no queda saldo (402).':
    'The provider of the language model says that there is no credit left (402).',
  'El modelo de lenguaje está saturado (429). Probá de nuevo en un minuto.':
    'The language model is overloaded (429). Try again in a minute.',
  'El modelo de lenguaje dejó de responder (timeout). Probá de nuevo.':
    'The language model stopped answering (timeout). Please try again.',
  'La respuesta del modelo de lenguaje se cortó. Probá de nuevo.':
    "The language model's answer was cut off. Please try again.",
  'El modelo de lenguaje no llegó a terminar: el texto es demasiado largo.':
    "The language model couldn't finish: the text is too long.",
  'El modelo de lenguaje no quiso terminar la respuesta (content_filter). Probá de nuevo.':
    "The language model wouldn't finish its answer (content_filter). Please try again.",
  'El modelo de lenguaje dejó afuera casi toda la nota. Quedó como estaba.':
    'The language model left out almost all of the note. It stays as it was.',
  'El modelo de lenguaje dejó afuera una parte del texto. Probá de nuevo.':
    'The language model left out a part of the text. Please try again.',
  'El modelo de lenguaje no escribió un resumen. Quedó el texto que había.':
    "The language model didn't write a summary. The text stays as it was.",
  'El modelo de lenguaje no escribió un artículo. Quedó el que había.':
    "The language model didn't write an article. The one that there was stays.",
  'El texto es demasiado largo para el modelo de lenguaje: revisá AI_CONTEXT.':
    'The text is too long for the language model: check AI_CONTEXT.',
  'El modelo de lenguaje respondió algo que no se entiende. Probá de nuevo.':
    "The language model's answer can't be understood. Please try again.",
  'El modelo de lenguaje no respondió nada. Probá de nuevo.':
    'The language model answered nothing. Please try again.',
  'El modelo de lenguaje falló. Probá de nuevo.': 'The language model failed. Please try again.',

  // Atlas
  'Todavía no hay nada escrito sobre esta entidad.': 'Nothing has been written about this yet.',

  // Documents
  'No hay nada adentro de este documento con qué escribirlo.':
    'There is nothing inside this document to write it from.',

  // Speech
  'El modelo de voz todavía se está descargando.': 'The speech model is still being downloaded.',
  'La transcripción está saturada (429): el servidor no da abasto.':
    "Transcription is overloaded (429): the server can't keep up.",
  'El servidor no pudo leer ese audio.': "The server couldn't read that audio.",
  'En esta máquina no funciona el motor de transcripción: poné un servicio en SPEECH_URL.':
    "The transcription engine doesn't run on this machine: set a service as SPEECH_URL.",
  'El modelo de voz está dañado: hay que reponer su archivo.':
    'The speech model is damaged: its file has to be replaced.',
  'No existe el archivo que nombra SPEECH_MODEL.':
    'The file that SPEECH_MODEL names does not exist.',
  'No hay dónde guardar el modelo de voz: falta lugar en el disco.':
    "The speech model can't be stored: there is no room on the disk.",
  'El modelo de voz que se descargó no es el que corresponde.':
    'The speech model that was downloaded is not the right one.',
  'No se pudo descargar el modelo de voz: revisá la conexión del servidor.':
    "The speech model couldn't be downloaded: check the server's connection.",
  'El servicio de transcripción está saturado (429).':
    'The transcription service is overloaded (429).',
  'Al servicio de transcripción no le queda saldo (402).':
    'The transcription service has no credit left (402).',
  'El servicio de transcripción no acepta la clave: revisá SPEECH_KEY.':
    "The transcription service doesn't accept the key: check SPEECH_KEY.",
  'En esa dirección no hay transcripción: revisá SPEECH_URL.':
    'There is no transcription at that address: check SPEECH_URL.',
  'El servicio de transcripción rechaza todo lo que se le manda: revisá SPEECH_MODEL.':
    'The transcription service refuses everything it is sent: check SPEECH_MODEL.',
  'El servicio de transcripción no pudo leer ese audio.':
    "The transcription service couldn't read that audio.",
  'El servicio de transcripción no responde (502).':
    "The transcription service doesn't answer (502).",
  'El servicio de transcripción no respondió a tiempo (timeout).':
    "The transcription service didn't answer in time (timeout).",
  'Para cambiar esta tarea conectá tu propia cuenta.':
    'To change this task, connect your own account.',
  'Ese estado ya no existe en la herramienta.': 'That status no longer exists in the tool.',
  'Este servidor no tiene configurada esa integración.':
    'That integration isn’t set up on this server.',
  'La conexión se confirma en la página que la pregunta.':
    'The connection is confirmed on the page that asks about it.',
  'Se cayó la conexión con la herramienta donde vive la tarea.':
    'The connection with the tool that the task lives in is down.',
  'Esta tarea sólo se cambia en su herramienta.': 'This task is changed in its own tool only.',
  'La conexión venció: hay que volver a conectarla.':
    'The connection has lapsed and needs to be connected again.',
  'Esa cuenta no tiene permiso para hacerlo.': 'That account isn’t allowed to do it.',
  'El calendario no responde. Probá de nuevo en unos minutos.':
    'The calendar doesn’t answer. Try again in a few minutes.',
  'No responde. Probá de nuevo en unos minutos.': 'It doesn’t answer. Try again in a few minutes.',
  'Eso ya no está allá.': 'It is no longer there.',
  'No aceptó el cambio.': 'It didn’t accept the change.',
  'No se puede guardar acá.': 'It can’t be stored here.',
  'No se pudo sincronizar.': 'The sync failed.',
  'Esa cuenta no ve todo lo que se sincroniza: sigue conectada la que ya estaba.':
    'That account doesn’t see all that is synced: the one from before stays connected.',
  'Jira no terminó de mover el issue.': 'Jira didn’t finish moving the issue.',
  'Esa cuenta no tiene ningún sitio de Jira.': 'That account has no Jira site.',
  'Esa cuenta no dio acceso a nada.': 'That account gave access to nothing.',
  'La conexión venció. Empezá de nuevo.': 'The connection has lapsed. Start again.',
  'No se pudo completar la conexión.': 'The connection could not be completed.',
  'ClickUp dejó de autorizar este workspace: volvé a conectarlo':
    'ClickUp no longer authorizes this workspace: connect it again',
  'Jira dejó de autorizar este sitio: volvé a conectarlo':
    'Jira no longer authorizes this site: connect it again',

  'Ese evento no existe o ya no está.': 'That event does not exist or is gone.',
  'Ese calendario no existe o ya no está.': 'That calendar does not exist or is gone.',
  'Ese calendario es de sólo lectura.': 'That calendar is read-only.',
  'Esa cuenta ya no está conectada.': 'That account is no longer connected.',
  'El calendario no contestó con el evento.': 'The calendar did not answer with the event.',
  'Esa repetición sólo se puede cambiar en el calendario del que viene.':
    'That repetition can only be changed in the calendar it comes from.',
  'De una serie de un calendario conectado se mueven todas las repeticiones juntas.':
    'All repetitions of a series in a connected calendar move together.',
  'Apple no aceptó ese Apple ID con esa contraseña de aplicación.':
    'Apple did not accept that Apple ID with that app password.',
  'En esa dirección no hay un calendario.': 'There is no calendar at that address.',
  'El calendario llegó vacío: se muestra lo último que tenía.':
    'The calendar arrived empty: this is the last it had.',
  'Ese calendario es demasiado grande para leerlo.': 'That calendar is too large to be read.',
  'No se pudo leer el calendario.': 'The calendar could not be read.',
  'Son demasiados cambios para unirlos de una vez.':
    'These are too many changes to be joined at once.',
  'Son demasiadas preferencias.': 'These are too many preferences.',
  'Es demasiado texto para leerlo de una vez.': 'This is too much text to be read at once.',
  'Son demasiadas imágenes y enlaces para un texto.':
    'These are too many pictures and links for one text.',
  'Hoy ya mandaste muchos reportes. Probá de nuevo mañana.':
    'You have sent many reports today. Try again tomorrow.',
  'Un evento dura como mucho cinco años.': 'An event lasts five years at most.',
  'Un evento que se repite dura como mucho un año.':
    'An event that repeats lasts one year at most.',
  'Un evento no puede terminar antes de empezar.': 'An event cannot end before it starts.',
  'Así el evento no cae en ningún día.': 'That way the event falls on no day at all.',
  'Esa repetición ya no está.': 'That repetition is gone.',
  'Falta decir qué repetición es.': 'It does not say which repetition it is about.',
  'Es demasiado tiempo de una vez.': 'That is too much time at once.',
  'Ese calendario no está conectado.': 'That calendar is not connected.',
  'Sólo se rechazan invitaciones de un calendario conectado.':
    'Only invitations in a connected calendar can be declined.',
};
