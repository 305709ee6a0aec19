/*
 * Pins how parseWifiScanList orders networks, marks the strongest of each name and treats blank
 * text.
 */
import { expect, it } from 'vitest';
import { parseWifiScanList } from './scanList';

// Office at -55 comes after Home at -60, because Home ranks by its best, -40.
it.each([
  ['Office:-55|Home:-60|Home:-40|:-30', ['Home -40 *', 'Home -60', 'Office -55 *']],
  ['A:-50|B:-50|A:-50', ['A -50 *', 'A -50 *', 'B -50 *']],
  ['Casa:fuerte:x', ['Casa 0 *']],
])('%s', (text, networks) => {
  const read = parseWifiScanList(text)?.map(
    ({ ssid, rssi, isBestSignal }) => `${ssid} ${rssi}${isBestSignal ? ' *' : ''}`,
  );
  expect(read).toEqual(networks);
});

it('keeps what was seen where a device says nothing', () => {
  expect(parseWifiScanList(' \n')).toBeNull();
});
