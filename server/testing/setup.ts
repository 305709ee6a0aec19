import { preparedDatabase } from './prepared';

/** Once before all files, so that they don't each make the same empty database. */
export default async function setup(): Promise<void> {
  await preparedDatabase();
}
