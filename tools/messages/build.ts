// Turns src/protocol/messages.proto into TypeScript. Does nothing while the result is newer than the schema.
import { execFileSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const folder = fileURLToPath(new URL('../../src/protocol/', import.meta.url));
const schema = join(folder, 'messages.proto');
const result = join(folder, 'generated/messages_pb.ts');

if (!existsSync(result) || statSync(result).mtimeMs < statSync(schema).mtimeMs) {
  const program = (name: string) =>
    join(dirname(createRequire(import.meta.url).resolve(`@bufbuild/${name}/package.json`)), 'bin', name);
  const plugin = { local: [process.execPath, program('protoc-gen-es')], out: 'generated', opt: ['target=ts'] };
  const template = JSON.stringify({ version: 'v2', plugins: [plugin] });
  execFileSync(process.execPath, [program('buf'), 'generate', 'messages.proto', '--template', template], {
    cwd: folder,
    stdio: 'inherit',
  });
}
