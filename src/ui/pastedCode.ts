const WHOLE_VALUE_INPUTS = [
  'insertFromPaste',
  'insertFromPasteAsQuotation',
  'insertFromDrop',
  'insertReplacementText',
];

const lettersAndDigits = (text: string | null | undefined) =>
  (text ?? '').replace(/[^A-Za-z0-9]/g, '');

/**
 * A one-time code that arrived whole (pasted, dropped, filled in by the system) and can be sent at
 * once. One typed digit by digit waits for the button: the person may still correct it.
 */
export function esCodigoPegado(
  event: Event | { nativeEvent: Event },
  value: string,
  { largo = 6, valorAnterior = '' } = {},
): boolean {
  const code = lettersAndDigits(value);
  if (code.length !== largo || !/^\d+$/.test(code)) return false;
  const { inputType, data } = ('nativeEvent' in event ? event.nativeEvent : event) as InputEvent;
  if (WHOLE_VALUE_INPUTS.includes(inputType)) return true;
  if (lettersAndDigits(data).length > 1) return true;
  return !inputType && code.length - lettersAndDigits(valorAnterior).length > 1;
}
