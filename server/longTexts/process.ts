import { type Given, type Reading, readings } from './readings';

process.once('message', ({ name, given }: { name: Reading; given: Given<Reading> }) => {
  const read = readings[name] as (given: Given<Reading>) => unknown;
  process.send?.(read(given), () => process.exit());
});
