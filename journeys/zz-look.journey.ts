import { readFileSync } from 'node:fs';
import { it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { entity } from '../server/testing/atlas';
import { settleAna } from './workspaceScreen';

const theStage = stage();
it('looks', async () => {
  const { workspace, home } = await settleAna(theStage);
  for (const name of ['Nora Paz', 'Tomás Ríos', 'Gladys Núñez']) await entity(theStage.server as never, workspace, name);
  const transcription = readFileSync('/tmp/recap-meet/h.txt', 'utf8');
  const { id } = await call(home, 'create-meeting', { workspace_id: workspace, name: '8/1/2027 07:05', date: '2027-01-08T10:05:00Z', duration_minutes: 10, transcription, user_notes: '<p>Gladys: llegar antes el lunes</p><p>Preguntar por la cama 16</p>' });
  await home.goto(`${theStage.url}/workspace?recap=${id}&ws=${workspace}`);
  await home.getByText('Generar resumen').first().click();
  await home.waitForTimeout(1500);
  await home.screenshot({ path: '/tmp/recap-meet/0.png' });
  await home.getByRole('button', { name: /Generar/ }).last().click().catch(() => {});
  await home.getByRole('heading', { name: 'Para hacer' }).waitFor({ timeout: 15000 }).catch(() => {});
  await home.setViewportSize({ width: 1280, height: 1500 });
  await home.waitForTimeout(800);
  await home.screenshot({ path: '/tmp/recap-meet/1.png' });
  await home.getByRole('tab', { name: /Accionables/ }).click();
  await home.waitForTimeout(1500);
  await home.screenshot({ path: '/tmp/recap-meet/2.png' });
});
