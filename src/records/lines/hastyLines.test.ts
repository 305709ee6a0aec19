import { expect, test } from 'vitest';
import { classifyNote } from './classify';

/**
 * Lines as people write them in a hurry, told apart by hand, whatever the rules say. A wrong task costs
 * more than a missed one: the closing of a day makes tasks by itself.
 */
const LINES = {
  spanish: {
    tasks: `
      llamar al contador x lo del iva
      mandarle a euge el presupuesto
      urgente: responderle al contador
      comprar pilas y foquitos
      acordarme de renovar el registro
      ver tema seguro del auto
      pagar monotributo antes del 20
      Pasarle a Diego los accesos al server
      hay q mandar la factura de marzo
      tengo q llamar a la obra social
      pedir turno dentista
      Sofi: subir las fotos al drive
      falta confirmar el salón
      no olvidarme del regalo de mamá
      revisar pr de juan
      avisarle a Caro que se corrió la reunión
      mañana llevar los papeles a la escribanía
      llamá a Edesur por la factura
      q Nico mande el logo nuevo
      Retomar lo de Acme la semana q viene
      tendríamos que medir la conversión
      bajar la app del banco y validar
      armar ppt para el directorio
      Pendiente: datos de facturación de Nuvia
      URGENTE mandar cbu a Laura
      me falta cargar las horas
      Nos tenemos que juntar con legales
      quedé en pasarle el contacto a Fer
      cambiarle el filtro al aire
      Javier: pedirle los números de abril
      necesito q Ana me pase el informe
      che, devolverle el taladro a Omar
      Ana tiene que firmar el anexo
      Le tengo que contestar a Pilar
      sacar turno vtv
      escribirle a la inmobiliaria
      pasar a buscar los lentes
      hay que actualizar el cv
      Confirmar asistencia casamiento Lu
      hablar con Marce x el aumento
      arreglar canilla baño
      que Tomi revise el contrato antes del jueves
      mirar precios de pasajes a Córdoba
      enviar minuta a todos
      Tengo pendiente la factura de luz
      urgente llamar a Esther
      Juli tiene que mandar las fotos
      imprimir entradas
      preguntarle a Walter si consiguió el repuesto
      cerrar la caja chica
      Hoy sí o sí terminar el informe
      anotar a Benja en natación
      dar de baja el cable
      Deberíamos contratar a alguien más para soporte
      poner la ropa a lavar
      Consultar con la escribana por la sucesión
      rendir gastos del viaje
      mandale el link a Rodri
      probar el nuevo login en el celu
      agendar retro
      traer cargador
      Anotarme en el curso de excel
      hay que darle una vuelta al pitch
      renegociar con el proveedor de hosting
      pasar en limpio las notas de hoy
      Me tengo que acordar de llamar a Paula
      limpiar la bandeja de entrada!!
      Meli tiene que cerrar la propuesta
      ir al correo por el paquete
      escanear dni
      chequear si entró la transferencia
      no olvidar felicitar a Lara
      invitar a los de marketing a la demo
      definir fecha de lanzamiento
      sumar a Bruno al canal
      mañana a las 10 llamar al banco
      antes del viernes mandar la factura
      martes 12 llevar el auto
      hoy a la tarde pasar por la farmacia
      viernes 10hs entregar boletines
      14:30 llamar al gasista
      hasta el viernes juntar los permisos para la salida
      preguntar cuánto cuesta el micro
      comprar el regalo que me hizo acordar Ana
      llamar a Pedro, estuvo enfermo
    `,
    others: `
      Salió todo bien
      Javier no contesta los mails
      Mañana va a llover
      Esther está de vacaciones hasta el lunes
      Omar viene a las 3
      el servidor anda lento
      Trabajar así no se puede
      buena reunión con los de Acme, quedaron contentos
      Pilar pidió vacaciones en marzo
      no hay que tocar nada del circuito viejo
      Va a ser un trimestre difícil
      lunes feriado
      el taller de Oscar queda en Lanús
      hablé con mamá, está mejor
      dormí mal
      Héctor manda saludos
      Llama la atención lo barato que es
      Busca depto en Caballito, presupuesto 900
      Termina en junio el contrato
      Cierra a las 18
      Alquiler: 450 lucas
      Primer día de Maru
      reunión 10hs con Pérez
      Se cayó el sitio a la mañana, lo levantó Fede
      Va a venir Julia con los chicos
      todo tranquilo en la oficina
      Café con Martín, me contó de su proyecto nuevo
      quiere comprar dos licencias más
      El proveedor va a subir los precios
      Tener un perro ayuda
      Baltazar no vino
      Ganar así no tiene gracia
      Salir de casa cuesta
      Edgar y Walter llegaron tarde
      Sobre todo por el precio
      Oliver se mudó a Madrid
      Mañana no trabajo
      el bar de la esquina cerró
      Marta va a estar de licencia todo marzo
      Lo mejor del día: el asado
      Gaspar ya sabe caminar
      Vender nunca fue lo mío
      nadie sabe qué pasó con el pedido
      Está todo en el drive
      Cambió el horario de la daily
      Ir en tren tarda el doble
      Pasa el 60 por la puerta
      Fijo que renuncia
      Gana más que yo
      Guardia: doctora Salazar
      la semana que viene va a hacer calor
      Revisión técnica aprobada
      Reserva a nombre de Paula
      Compra de insumos: 120 mil
      Víctor y Ester se casan en abril
      El miércoles no hay clases
      Se fue la luz dos horas
      me gustó la charla de Ester
      Victor dice que el precio está bien
      mucho trabajo esta semana
      La entrevista salió bárbara
      Lo de Walter quedó en la nada
      Queremos crecer en Chile
      Nos va a costar caro
      Comida con los suegros
      Va todo según lo planeado
      Mirta trae el postre
      Está por llover
      Pedido 4481: llega el martes
      Habla tres idiomas
      Entrada 20 mil, menú aparte
      Estar en casa me hizo bien
      Ojalá salga la venta
      Lleva tres días sin responder
      Prueba piloto con 12 usuarios
      mañana a las 10 viene el electricista
      el jueves a las 18 reunión de padres
      ir al gym me hizo bien
      almorzar con Pedro estuvo bueno
      comer sano y dormir bien, esa es la clave
      enseñar fracciones con pizza resultó
      cobrar en negro trae problemas
      dormir siesta ayuda un montón
    `,
  },
  english: {
    tasks: `
      urgent: pay rent
      call mom back
      email Sarah re: budget
      fix login bug asap
      need to renew passport
      gotta book flights for june
      pick up dry cleaning
      don't forget mike's birthday gift
      ping ops about the outage report
      todo: clean up the staging db
      follow up w/ legal on nda
      send invoice to acme tmrw
      Tom to share the deck by friday
      ask Dana for the q3 numbers
      we should move the standup
      check if the card was charged
      review Peter's PR
      update the wiki page
      I'll draft the announcement
      look into cheaper hosting
      get quote from printer
      order more toner
      chase Acme for the signed contract
      prep slides for monday
      Make sure the backups run
      cancel gym membership
      return amazon package
      ASAP - reply to the landlord
      Dana: upload the recording
      have to call the bank
      remember to water the plants
      drop off the keys at reception
      text Oliver the address
      pls resend the invite to Heather
      Peter needs to sign the addendum
      book dentist
      write up notes from standup
      tell Roger the demo moved
      buy milk + eggs
      Finish the deck tonight
      schedule 1:1 with Tyler
      we need to talk pricing w/ Amber
      transfer money to savings
      urgent call the plumber
      submit expenses by thurs
      figure out why ci is slow
      reach out to Xavier about the venue
      Jenny to confirm catering
      let Dana know we're in
      set up the new laptop
      must renew the domain before the 12th
      pay the parking ticket
      bring umbrella
      print boarding passes
      ask around for a good accountant
      renew car insurance
      Ask Priya about the API limits
      double check the invoice totals
      grab milk on the way home
      we have to pick a venue this week
      set reminder for the webinar
      Send thank you note to Grace
      research standing desks
      sign up for the conference
      Remember to submit the timesheet
      kill the old staging server
      Leo to follow up with the vendor
      write a postmortem
      try the new ramen place with Kim
      need someone to cover friday
      shave 10 min off the demo
      get the car washed
      backup laptop before update
      clean gutters
      email the landlord about the leak
      by Friday send the report
      tomorrow at 9 call the venue
      first thing tomorrow ring the butcher
      book the van for saturday
      order 12 bags of mulch
      Mail a picture to Grandma
      Hand over the compost
      Loop in Dana
      Circle back with Tom
      Deal with the mold in the basement
      Unclog the sink
      Hem my trousers
      Write down the wifi password
      Sarah Lee to review the draft
      Tomás Ibarra will send the menu this afternoon
    `,
    others: `
      Peter is on vacation
      printer is broken
      heater broken again
      Jennifer said no
      Everything went well
      it will rain tomorrow
      the client will be in town next week
      order arrived
      Call went well
      Email from Dana: all good
      Test results came back fine
      report was late again
      Share price down 3%
      Book club was fun
      Plan B looks better
      Mark is out sick
      Bill called about the lease
      Amber got the promotion
      Open enrollment ends friday
      Set menu was 30 euros
      Meeting with Acme at 10
      lunch w/ Oliver
      Slept badly
      Team seems tired
      should be fine
      they must have forgotten
      She'll be back on tuesday
      Let's see how it goes
      Server was down for an hour
      Good talk with Heather
      Start date: March 3
      Visit from the landlord
      Answer was no
      Change of plans, meeting moved to 3
      Oscar will be late
      Tyler joined the team
      Roger will be out next week
      weather was awful
      Dinner with the Millers
      Check engine light came on again
      Order #4411 delayed
      lots of bugs today
      Review went great
      Spencer thinks we should wait
      No one answered
      Update: it works now
      Return flight lands at 9
      Record sales this month
      Call with legal at 4
      we'll see
      Parking was a nightmare
      Charger left at the office
      Work is piling up
      Find of the day: a great taco place
      Show starts at 8
      Walter hates the new logo
      Traffic was terrible
      Our offer got accepted
      Lunch is on me friday
      Customer wants a discount
      Feeling better today
      Offer letter arrived
      The demo will run long
      Meeting moved to Tuesday
      Great energy in the room
      Flight at 7:40
      Everyone must be tired
      Kim is going to have a baby
      Sending the kids to camp was a good idea
      Better than last month
      Water heater guy came by
      Finance said no
      Try-outs are on Monday
      Talk by Dr. Singh was excellent
      Sold the couch
      tomorrow at 9 the florist comes
      Monday 8am crew was late
      order 88 came short
      Lost the keys
      All the printers are offline
      Cena a las 9
      Lunch in the park
      Bob back on Monday
      Missed the bus again
      Loving the new office
      Smells like the old fridge again
      Glad the demo went well
      The client will call
    `,
  },
};

/** Nothing in their words tells these. */
const MISREAD = ['Spencer thinks we should wait', 'need someone to cover friday'];

const linesOf = (text: string) => text.trim().split(/\n\s*/);
const isTask = (text: string) =>
  classifyNote({ text, date: '2026-03-11' }).sentences.some(({ cls }) => cls === 'T');

test('what is to do is told from what is only said, as hastily as it was written', () => {
  const all = Object.values(LINES);
  const missed = all.flatMap(({ tasks }) => linesOf(tasks).filter((line) => !isTask(line)));
  const wrong = all.flatMap(({ others }) => linesOf(others).filter(isTask));
  expect([...missed, ...wrong].sort()).toEqual(MISREAD.sort());
});
