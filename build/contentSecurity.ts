import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

/**
 * Adds a Content-Security-Policy to the app's page. It blocks foreign scripts, which a text or a picture of the
 * services could contain. It doesn't apply to the content of sites in frames.
 */
export function contentSecurity(): Plugin {
  let isRelease = false
  return {
    name: 'content-security',
    configResolved({ mode }) {
      isRelease = mode === 'prod'
    },
    transformIndexHtml: {
      order: 'post',
      handler: (html) => [
        {
          tag: 'meta',
          attrs: { 'http-equiv': 'Content-Security-Policy', content: policyFor(html, isRelease) },
          injectTo: 'head-prepend',
        },
      ],
    },
  }
}

function policyFor(html: string, isRelease: boolean): string {
  const ownScripts = [...html.matchAll(/<script>(.*?)<\/script>/gs)].map(([, script]) => hashOf(script!))
  // The local gateway has no TLS.
  const web = isRelease ? 'https:' : 'http: https:'
  // Photos on an iPhone have this scheme while a computer serves the app.
  const photos = isRelease ? '' : ' capacitor:'
  const content = `'self' ${web} blob: data:${photos}`
  return Object.entries({
    'default-src': "'self'",
    'script-src': ["'self'", ...ownScripts].join(' '),
    // Components and the texts of the services use inline styles.
    'style-src': "'self' 'unsafe-inline'",
    'font-src': "'self' data:",
    'img-src': content,
    'media-src': content,
    'connect-src': `${content} ${isRelease ? 'wss:' : 'ws: wss:'}`,
    // Sites in frames also link to other apps. If such a link were blocked, an error would replace the whole site.
    'frame-src': `${web} tel: sms: mailto: weixin: alipays:`,
    'object-src': "'none'",
    'base-uri': "'self'",
    'form-action': "'self'",
    // The services may still send "http:" addresses of pictures, and not every browser loads those with TLS by itself.
    ...(isRelease && { 'upgrade-insecure-requests': '' }),
  })
    .map(([name, sources]) => `${name} ${sources}`)
    .join('; ')
}

function hashOf(script: string): string {
  return `'sha256-${createHash('sha256').update(script).digest('base64')}'`
}
