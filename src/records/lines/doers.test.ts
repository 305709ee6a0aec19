import { expect, test } from 'vitest';
import { classifyNote } from './classify';
import { doersOfLine, partsOfLine } from './doers';

test.each([
  ['Ana: mandar la propuesta a Acme (→ 13/03)', 'mandar la propuesta a Acme', ['Ana']],
  ['Send the photos (Helen and Tom, 19 Jan)', 'Send the photos', ['Helen', 'Tom']],
  ['Mandar las fotos al inspector: Raúl', 'Mandar las fotos al inspector', ['Raúl']],
  ['Mandar el contrato — Inés de la Torre 15/01', 'Mandar el contrato', ['Inés de la Torre']],
  ['Armar el informe (Raúl, antes del almuerzo)', 'Armar el informe', ['Raúl']],
  ['Presentar los papeles (Julio, antes del 15/01)', 'Presentar los papeles', ['Julio']],
  ['Fill out the permit (May, 15 Jan)', 'Fill out the permit', ['May']],
  ['Close the books (May)', 'Close the books (May)', []],
  ['Pagar el alquiler (15/01)', 'Pagar el alquiler', []],
  ['Comprar: Pan', 'Comprar: Pan', []],
  ['Mandar el plan (versión 2)', 'Mandar el plan (versión 2)', []],
  ['Reunión con Acme: confirmar la hora', 'Reunión con Acme: confirmar la hora', []],
])('«%s» says «%s»', (line, told, doers) => {
  expect(partsOfLine(line)).toEqual({ told, doers });
});

/** The atlas knows Tom, Clara, Eva and Inés de la Torre, and neither Zoe nor Beto. */
const known = { people: ['Tom', 'Clara', 'Eva', 'Inés de la Torre'], orgs: [], projects: [] };

test.each([
  [
    'Tom',
    `Tom needs to send the invoice
    tom has to send the invoice
    @Tom needs to send the invoice
    @tom send the invoice
    Tomorrow Tom will send the invoice
    Tom's going to send the invoice
    Tom is sending the invoice tomorrow
    Tom sends the invoice on Friday
    Tom to send the invoice
    Tom, please send the invoice
    Have Tom send the invoice
    We need Tom to send the invoice
    The invoice has to be sent by Tom
    Send the invoice @Tom
    Send the invoice - Tom
    lo manda Tom
    La factura la tiene que mandar Tom`,
  ],
  [
    'Clara',
    `Clara tiene que mandar la factura
    Mañana Clara me tiene que mandar la factura
    Clara tendría que mandarle la factura a Tom
    Clara quedó en mandar la factura
    Clara manda la factura el viernes
    Clara, mandá la factura
    La factura la manda Clara
    Se encarga Clara de la factura
    Le toca a Clara mandar la factura
    Falta que Clara firme
    Necesito que Clara mande la factura
    Mandar la factura @Clara`,
  ],
  ['Tom', 'Tom: send the invoice\nSend the invoice (Tom, 15/01)'],
  [
    'Zoe',
    '@Zoe: send the invoice\nZoe needs to send the invoice\n@Zoe book the room\nZoe to book the room',
  ],
  ['Beto', 'Beto tiene que pagar\nLa luz la paga Beto\nQue Beto pague la luz'],
  ['Julio', 'Julio tiene que pagar\nMañana Julio va a pagar la luz\nQue Julio pague la luz'],
  ['May Chen', 'May Chen has to sign it\nIn June May Chen will sign it'],
  ['Tom, Eva', 'Tom and Eva need to send the invoice\nTom y Eva tienen que mandar la factura'],
  ['Inés de la Torre', 'inés de la torre tiene que firmar\nInés de la Torre will sign it'],
  [
    '',
    `Send the invoice to Tom
    Send the invoice to @Tom
    Ask Tom to send the invoice
    I need to send the invoice to Tom
    Tom needs the invoice, I'll send it
    Mandarle la factura a Clara
    Pedirle a Clara que mande la factura
    Tengo que llamar a Clara
    Comprar la comida: Casa
    Casa: pagar la luz
    Budget: update the numbers
    Remember to submit the timesheet
    Comprar el regalo (Cumple)
    May have to send the invoice
    Bueno, hay que mandar la factura`,
  ],
])('«%s» has this to do', (doers, lines) => {
  for (const line of lines.split(/\n\s*/)) {
    const [sentence] = classifyNote({ text: line, date: '2027-01-05', known }).sentences;
    expect([line, sentence?.cls, doersOfLine(line, sentence?.people).join(', ')]).toEqual([
      line,
      'T',
      doers,
    ]);
  }
});
