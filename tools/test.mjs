// Everything that has to hold, from types to the flows in the browser: "npm test". Ends with one line of counts.
import { spawn } from 'node:child_process'
import { readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { buildCommand } from './build.mjs'
import { needChromium } from './chromium.mjs'
import { needPackages } from './packages.mjs'

needPackages()
needChromium()

const results = join(process.env.OUT ?? '.', 'test-results')
const unitResults = [1, 2].map((half) => join(results, `unit${half}.json`))
const flowResult = join(results, 'flows.json')
rmSync(results, { recursive: true, force: true })

let passed = 0
let failed = 0

await check('Types', 'npx tsc')
await check('Linter', 'npx biome check --error-on-warnings')
// They wait more than they reckon, and need nothing that is built. Each half has a browser, and so a device, of its own.
const units = unitResults.map((file, half) =>
  runAside(`npx vitest run --shard=${half + 1}/2 --reporter=default --reporter=json --outputFile.json=${file}`, { HALF: `${half + 1}` }),
)
if (await check('Build', buildCommand)) {
  const env = { BUILT: '1', PLAYWRIGHT_JSON_OUTPUT_NAME: flowResult }
  const succeeded = await run('Flows', 'npx playwright test --reporter=list,json', env)
  count(succeeded, flowResult, ({ stats }) => [stats.expected + stats.flaky, stats.unexpected])
}
for (const [half, file] of unitResults.entries()) {
  const { succeeded, said } = await units[half]
  console.log(`\n== Tests, half ${half + 1}\n${said}`)
  count(succeeded, file, (report) => [report.numPassedTests, report.numFailedTests])
}

console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = failed ? 1 : 0

function run(name, command, env = {}) {
  console.log(`\n== ${name}`)
  return succeeds(spawn(command, { shell: true, stdio: 'inherit', env: { ...process.env, ...env } }))
}

/** Runs beside the others, and tells all that it has said when it has ended. */
async function runAside(command, env) {
  const program = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'], env: { ...process.env, ...env } })
  const said = []
  for (const stream of [program.stdout, program.stderr]) stream.on('data', (part) => said.push(part))
  const succeeded = await succeeds(program)
  return { succeeded, said: Buffer.concat(said).toString() }
}

function succeeds(program) {
  return new Promise((done) => program.on('close', (status) => done(status === 0)))
}

/** What counts nothing itself is one failure, or none. */
async function check(name, command) {
  const succeeded = await run(name, command)
  if (!succeeded) failed += 1
  return succeeded
}

/** A runner that breaks off before it has counted anything is one failure. */
function count(succeeded, file, read) {
  let good = 0
  let bad = 0
  try {
    ;[good, bad] = read(JSON.parse(readFileSync(file, 'utf8')))
  } catch {}
  passed += good
  failed += succeeded ? bad : Math.max(bad, 1)
}
