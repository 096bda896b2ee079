// Everything that has to hold, from types to the flows in the browser: "npm test". Ends with one line of counts.
import { spawnSync } from 'node:child_process'
import { readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { needChromium } from './chromium.mjs'
import { needPackages } from './packages.mjs'

needPackages()
needChromium()

const results = join(process.env.OUT ?? '.', 'test-results')
const unitResult = join(results, 'unit.json')
const flowResult = join(results, 'flows.json')
rmSync(results, { recursive: true, force: true })

let passed = 0
let failed = 0

check('Types', 'npx tsc')
check('Linter', 'npx biome check --error-on-warnings')
const built = check('Build', 'npx vite build --logLevel warn')
const unit = run('Tests', `npx vitest run --reporter=default --reporter=json --outputFile.json=${unitResult}`)
count(unit, unitResult, (report) => [report.numPassedTests, report.numFailedTests])
if (built) {
  const flows = run('Flows', 'npx playwright test --reporter=list,json', { PLAYWRIGHT_JSON_OUTPUT_NAME: flowResult })
  count(flows, flowResult, ({ stats }) => [stats.expected + stats.flaky, stats.unexpected])
}

console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = failed ? 1 : 0

function run(name, command, env = {}) {
  console.log(`\n== ${name}`)
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit', env: { ...process.env, ...env } })
  return status === 0
}

/** What counts nothing itself is one failure, or none. */
function check(name, command) {
  const succeeded = run(name, command)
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
