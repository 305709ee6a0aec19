import { countScripts } from './countScripts';
import { report } from './report';
import { type Setting, serverApart } from './setting';
import { signedIn } from './signedIn';

/** JavaScript sent before a page can be used, gzipped. */
export async function firstVisit({ browser, buildDir }: Setting): Promise<void> {
  const { url, people, stop } = await serverApart({ buildDir });
  const signIn = await browser.newPage();
  const beforeSignIn = countScripts(signIn);
  await signIn.goto(`${url}/login`);
  await signIn.locator('input[type=password]').waitFor();
  report('scripts before the sign-in page', { value: await beforeSignIn(), unit: 'kB' });
  await signIn.close();

  const context = await signedIn(browser, people[0]);
  const workspace = await context.newPage();
  const beforeWorkspace = countScripts(workspace);
  await workspace.goto(`${url}/workspace`);
  await workspace.locator('#qv-main-content').waitFor();
  report('scripts before the workspace', { value: await beforeWorkspace(), unit: 'kB' });
  await context.close();
  await stop();
}
