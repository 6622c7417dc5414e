// @ts-check
import { execFileSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

/**
 * Finds the browser for the journeys and measurements: the one that CHROMIUM names, else one on the PATH. If there is
 * none and the user is root, installs it with apt-get.
 *
 * @returns {string} its full path
 */
export function findChromium() {
  const known = process.env.CHROMIUM ?? onPath()
  if (known) return known
  if (process.getuid?.() === 0) {
    console.log('Installing Chromium …')
    execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit' })
    execFileSync('apt-get', ['install', '-y', '-qq', 'chromium', 'fonts-noto-cjk'], { stdio: 'inherit' })
  }
  const installed = onPath()
  if (!installed) {
    throw new Error(
      'No Chromium found. Install it (Debian: apt-get install chromium) or name it in CHROMIUM.',
    )
  }
  return installed
}

function onPath() {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders.flatMap((folder) => NAMES.map((name) => join(folder, name))).find(isExecutable)
}

/** @param {string} file */
function isExecutable(file) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}
