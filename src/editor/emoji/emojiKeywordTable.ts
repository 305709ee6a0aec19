/**
 * Emojis with the words that find them, Spanish and English, mostly without accents. Among equally good
 * matches the earlier one comes first.
 */
const TABLE = `
😀 sonrisa smile feliz happy risa
😃 contento feliz happy alegre
😄 alegre risa laugh contento
😁 dientes grin sonriente
😆 carcajada risa jaja laughing
😅 alivio risa nervios sweat
🤣 rodando risa rofl carcajada
😂 llorar risa joy lagrimas
🙂 sonriente amable slight
🙃 cabeza ironia upside
😉 guiño wink complice
😊 sonrojado blush tierno
😇 angel inocente santo halo
🥰 enamorado cariño amor adorable
😍 ojos corazon amor love encanta
😘 beso kiss besito
😗 silbar kissing besito
🤗 abrazo hug abrazar
🤩 estrellas wow fascinado star
🤔 pensando think duda
🤨 ceja sospecha duda raised
😐 neutral serio meh
😑 inexpresivo serio expressionless
😶 mudo silencio callado
🙄 ojos fastidio eyeroll
😏 picaro smirk canchero
😣 aguantar esfuerzo persevere
😥 triste alivio decepcion
😮 sorpresa asombro wow oh
🤐 cierre secreto callado zipper
😯 sorprendido callado hushed
😪 sueño dormido sleepy
😫 cansado agotado tired
🥱 bostezo aburrido yawn sueño
😴 dormir zzz sleep sueño
😌 aliviado calma paz relieved
😛 lengua tongue burla
🤪 loco zany divertido
🤤 baba hambre drool
😒 molesto fastidio unamused
😓 sudor frio estres
😔 triste pensativo sad
🤥 mentira pinocho lie
😕 confundido duda confused
🙁 triste mal frown
😖 frustrado confounded
😞 decepcionado triste disappointed
😟 preocupado worried
😤 bufido enojo triunfo
😢 llorar triste cry lagrima
😭 llanto llorar triste sob
😦 boquiabierto susto
😰 ansiedad nervios anxious sudor
😱 grito miedo susto scream horror
🥵 calor hot acalorado
🥶 frio cold congelado
😳 verguenza sonrojado flushed
🤯 explota cabeza mind blown
😡 furioso enojo rage rojo
😠 enojado bronca angry
🤬 insulto puteada bronca cursing
😷 barbijo enfermo mask
🤒 fiebre enfermo termometro sick
🤕 herido golpe venda hurt
🤢 asco nauseas
🤮 vomito asco vomit
🥳 fiesta festejo cumpleaños party
🥺 ruego porfa please puppy
😎 lentes canchero cool sol
🤓 nerd lentes estudioso
🧐 monoculo investigar revisar inspect
😬 incomodo ups mueca grimace
😈 diablo diablito devil
💀 calavera muerto skull
🤡 payaso clown
👻 fantasma ghost
👽 alien extraterrestre ovni
🤖 robot bot ia automatico
👋 hola chau saludo wave
🤚 mano alto hand
👌 ok perfecto
✌️ paz victoria peace
🤞 dedos suerte cruzados luck
🤟 rock amor mano
🤙 llamame telefono call
👈 izquierda left dedo
👉 derecha right dedo
👆 arriba up dedo
👇 abajo down dedo
☝️ dedo uno indice point
👍 pulgar arriba like dale bien thumbsup
👎 pulgar abajo dislike mal thumbsdown
✊ puño fuerza lucha fist
👊 puño choque golpe punch
👏 aplauso bravo clap
🙌 celebrar manos hurra hooray
🤝 acuerdo trato apreton deal handshake
🙏 gracias porfavor rezar thanks please
💪 fuerza musculo strong brazo
🧠 cerebro mente brain
👀 ojos mirar eyes ver
❤️ corazon rojo amor love
🧡 corazon naranja orange
💛 corazon amarillo yellow
💚 corazon verde green
💙 corazon azul blue
💜 corazon violeta purple
🖤 corazon negro black
💔 corazon roto broken
💕 corazones amor hearts
💯 cien puntaje hundred total
💥 explosion boom choque
💫 mareo estrella dizzy
💦 gotas agua sudor
🔥 fuego fire llama genial
⭐ estrella star favorito
🌟 brillante estrella glow
✨ brillo chispas sparkles magia nuevo
⚡ rayo energia rapido lightning
☀️ sol sun dia soleado
🌙 luna moon noche
☁️ nube cloud nublado
🌧️ lluvia rain
🌈 arcoiris rainbow
❄️ nieve snow frio copo
🌊 ola mar wave agua
🎉 festejo fiesta tada celebracion
🎊 confeti celebracion confetti
🎈 globo balloon cumpleaños
🎁 regalo gift sorpresa
🏆 trofeo copa premio trophy
🥇 medalla oro primero first
🎯 objetivo blanco meta target
🚀 cohete lanzamiento rocket launch
✈️ avion viaje plane vuelo
🚗 auto coche car
🏠 casa home hogar
🏢 oficina edificio office empresa
🌍 mundo tierra world planeta
📅 calendario fecha agenda
📆 almanaque calendario fecha calendar
⏰ reloj alarma despertador
⏳ espera tiempo hourglass arena
📈 sube crecimiento grafico growth
📉 baja caida grafico decline
📊 barras grafico chart datos
💰 dinero plata money bolsa
💵 dolar billete dollar efectivo
💳 tarjeta credito pago card
🧾 recibo factura ticket receipt
📌 chinche fijar pin importante
📎 clip adjunto attachment
✅ listo hecho check tilde ok
☑️ casilla tilde checkbox marcado
❌ cruz no error mal cancelar
⚠️ atencion cuidado warning alerta
🚨 sirena urgente alarma emergencia
❓ pregunta question duda
❗ exclamacion importante ojo
💡 idea lampara ocurrencia
🔍 lupa buscar search
🔒 candado cerrado lock seguro
🔑 llave key clave
📝 nota escribir memo apuntes
📄 hoja documento page
📚 libros estudio biblioteca
📖 libro leer lectura read
✏️ lapiz editar pencil
🖊️ lapicera birome pen firma
📋 portapapeles lista clipboard
🗂️ fichas carpetas organizar
📁 carpeta folder archivo
🗑️ basura papelera trash borrar
💻 computadora notebook laptop
🖥️ monitor pantalla escritorio desktop
📱 celular movil phone
☎️ telefono fijo telephone
📞 llamada tubo telefono call
📧 correo mail email
📨 mensaje recibido sobre inbox
💬 chat comentario globo mensaje
🗣️ hablar voz speak reunion
🔔 campana aviso notificacion bell
🔗 enlace link cadena url
⚙️ engranaje ajustes settings configuracion
🛠️ herramientas arreglar tools
🐛 bicho bug error insecto
☕ cafe coffee
🍵 te tea mate infusion
🍺 cerveza beer birra
🍷 vino wine copa
🥂 brindis salud cheers
🍕 pizza comida
🍔 hamburguesa burger comida
🍎 manzana apple fruta
🥗 ensalada salad sano
🎂 torta cumpleaños cake
🏃 correr run apurado
🧘 yoga meditar calma
💤 zzz siesta sueño
🐶 perro dog mascota
🐱 gato cat mascota
🦄 unicornio unicorn
🌱 brote planta crecer plant
🌸 flor flower primavera
🇦🇷 argentina bandera
`;

export const emojiKeywordTable: readonly { emoji: string; keywords: string }[] = TABLE.trim()
  .split('\n')
  .map((row) => {
    const blank = row.indexOf(' ');
    return { emoji: row.slice(0, blank), keywords: row.slice(blank + 1) };
  });
