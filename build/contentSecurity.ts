import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

/**
 * Puts a policy into the app's page that keeps foreign scripts out, whatever a text or picture of the services
 * brings along. Sites in frames have policies of their own.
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
  // While a computer serves the app, an iPhone's photos have an origin of their own.
  const photos = isRelease ? '' : ' capacitor:'
  const content = `'self' ${web} blob: data:${photos}`
  return Object.entries({
    'default-src': "'self'",
    'script-src': ["'self'", ...ownScripts].join(' '),
    // Components and the texts of the services have styles of their own.
    'style-src': "'self' 'unsafe-inline'",
    'font-src': "'self' data:",
    'img-src': content,
    'media-src': content,
    'connect-src': `${content} ${isRelease ? 'wss:' : 'ws: wss:'}`,
    // Sites also have links to other apps. One that is refused would take the place of the site.
    'frame-src': `${web} tel: sms: mailto: weixin: alipays:`,
    'object-src': "'none'",
    'base-uri': "'self'",
    'form-action': "'self'",
    // Texts and records of the services may still name pictures without TLS, which not every browser asks for with it.
    ...(isRelease && { 'upgrade-insecure-requests': '' }),
  })
    .map(([name, sources]) => `${name} ${sources}`)
    .join('; ')
}

function hashOf(script: string): string {
  return `'sha256-${createHash('sha256').update(script).digest('base64')}'`
}
