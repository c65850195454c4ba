// Prints how many milliseconds it takes to read all tables and texts. A process of its own: at a start nothing has run before.
import { loadTables } from '../../src/tables/node';

const began = performance.now();
loadTables();
process.stdout.write(`${performance.now() - began}`);
