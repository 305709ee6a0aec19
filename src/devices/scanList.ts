export interface WifiNetwork {
  ssid: string;
  /** In dBm: nearer to zero is stronger. */
  rssi: number;
  /** None of the same name is stronger. */
  isBestSignal: boolean;
}

/** The networks that a device sees, strongest first; null where it says nothing. */
export function parseWifiScanList(text: string): WifiNetwork[] | null {
  if (!text.trim()) return null;
  const seen = text.split('|').flatMap((piece) => {
    const [name = '', signal = ''] = piece.split(':');
    const ssid = name.trim();
    return ssid ? [{ ssid, rssi: Number.parseInt(signal, 10) || 0 }] : [];
  });
  const best = new Map<string, number>();
  for (const { ssid, rssi } of seen) best.set(ssid, Math.max(rssi, best.get(ssid) ?? -Infinity));
  const names = [...best.keys()];
  const bestOf = (ssid: string) => best.get(ssid) ?? 0;
  return seen
    .toSorted(
      (a, b) =>
        bestOf(b.ssid) - bestOf(a.ssid) ||
        names.indexOf(a.ssid) - names.indexOf(b.ssid) ||
        b.rssi - a.rssi,
    )
    .map((network) => ({ ...network, isBestSignal: network.rssi === bestOf(network.ssid) }));
}
