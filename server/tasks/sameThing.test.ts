import { expect, test } from 'vitest';
import { toldBy } from './sameThing';

test.each([
  ['other', 'Mandar el contrato a Marta', 'Mandar el contrato a Javier'],
  ['other', 'Llamar a Julia', 'Llamar a Julio'],
  ['other', 'Pagar la factura de marzo', 'Pagar la factura de abril'],
  ['other', 'Arreglar el login de la web', 'Arreglar el login de la app'],
  ['other', 'Preparar el turno A', 'Preparar el turno B'],
  ['other', 'Pagar la factura 12', 'Pagar la factura de Edenor'],
  ['changed', 'El presupuesto es de 100 mil', 'El presupuesto es de 250 mil dólares'],
  ['changed', 'Seguir con el proveedor', 'No seguir con el proveedor de hosting'],
  ['changed', 'El lanzamiento es en marzo', 'El lanzamiento es en abril'],
  ['changed', 'Lanzar el backup el sábado', 'Lanzar el backup el viernes'],
  ['same', 'Mandar la propuesta', 'Ana mandó la propuesta a Acme'],
  ['same', 'Renovar el dominio', 'Ana renovó el dominio del portal'],
  ['same', 'Te mando la lista de campañas', 'Enviar la lista de campañas a Pablo'],
  ['same', 'Mandar el presupeusto a Acme', 'Mandar el presupuesto a Acme'],
  ['same', 'No olvidar mandar la propuesta', 'Mandar la propuesta, ¿no?'],
  ['same', 'Send the contract to Anna', 'Email the contract to Anna tomorrow'],
])('%s: «%s» and «%s»', (telling, one, other) => {
  expect([toldBy(one)(other), toldBy(other)(one)]).toEqual([telling, telling]);
});
