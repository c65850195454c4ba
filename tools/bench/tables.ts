// Prints how many milliseconds it takes to read all tables and texts. Runs in a fresh process, as at a real start.
import { loadTables } from '../../src/tables/loadTables';

const began = performance.now();
loadTables();
process.stdout.write(`${performance.now() - began}`);
