import { afterEach, expect, it, vi } from 'vitest';
import { appStoreCampaignUrl, DESKTOP_DOWNLOADS, fetchMacDownload } from './index';

afterEach(() => void vi.unstubAllGlobals());

const manifest = { url: 'https://x/new.dmg', version: '3.0.0' };

it.each([
  ['a whole manifest', () => Response.json(manifest), { ...DESKTOP_DOWNLOADS.mac, ...manifest }],
  ['no address', () => Response.json({ version: '3.0.0' }), null],
  ['a refusal', () => Response.json(manifest, { status: 404 }), null],
  ['no JSON', () => new Response('<html>'), null],
])('the release manifest answers with %s', async (_name, reply, expected) => {
  vi.stubGlobal('fetch', async () => reply());
  expect(await fetchMacDownload()).toEqual(expected);
});

it('names the campaign in the App Store link', () => {
  const listing = appStoreCampaignUrl(null, '77');
  expect(appStoreCampaignUrl('Spring Sale/2026!', '77')).toBe(
    `${listing}?pt=77&ct=spring_sale_2026_&mt=8`,
  );
  expect(appStoreCampaignUrl('x'.repeat(50), '77')).toContain(`ct=${'x'.repeat(40)}&`);
  expect(appStoreCampaignUrl('spring', '')).toBe(listing);
});
