import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { sentCodes } from '../codes'
import { decideApplication, openApplications } from '../services/customizedProcess'
import { moveSpaceOrder, openSpaceOrders } from '../services/flexibleSpace'
import { holdToGate, isOver, issuedCodes } from '../services/gate'
import { decideCardApplication, openCardApplications } from '../services/monthlyParking'
import { charges } from '../services/payment'
import { changeRepairBill, unpaidRepairs } from '../services/repair'
import { receivedReports } from '../services/reports'
import { decide as decideVisit, openDecisions } from '../services/visitors'
import { printedCodes, qrPicture } from '../world/printedCodes'
import { Choice } from './choices'
import { shape } from './sparse'

interface Decisions {
  path: string
  title: string
  open(): { id: string; title: string; answers: string[] }[]
  /** Returns false if there is nothing to decide any more. */
  decide(id: string, answer: string): boolean
}

const DECISIONS: Decisions[] = [
  {
    path: 'visits',
    title: 'Visits, for their companies to decide',
    open: openDecisions,
    decide: decideVisit,
  },
  {
    path: 'applications',
    title: 'Service applications, for the property to decide',
    open: openApplications,
    decide: decideApplication,
  },
  {
    path: 'cards',
    title: 'Monthly parking cards, for the property to confirm',
    open: openCardApplications,
    decide: decideCardApplication,
  },
  { path: 'spaces', title: 'Booked spaces', open: openSpaceOrders, decide: moveSpaceOrder },
  { path: 'repairs', title: 'Repairs to be paid', open: unpaidRepairs, decide: changeRepairBill },
]

/** The control page, on which a person sets how the sample world responds. Tests submit the same forms. */
export const operator = new Hono()
  .get('/', (context) =>
    context.html(
      html`<!doctype html>
        <html lang="en">
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <link rel="icon" href="data:," />
          <title>Control page</title>
          <style>
            body {
              max-width: 720px;
              margin: 32px auto;
              padding: 0 16px;
              font: 16px/1.5 system-ui;
            }
            form {
              display: flex;
              flex-wrap: wrap;
              gap: 12px;
              align-items: baseline;
              justify-content: end;
              padding: 10px 0;
              border-top: 1px solid #ddd;
            }
            strong {
              flex: auto;
            }
            pre {
              overflow: auto;
              padding: 12px;
              background: #f4f5f8;
              font-size: 12px;
            }
            .codes {
              display: grid;
              grid-template-columns: repeat(auto-fill, minmax(200px, 1fr));
              gap: 24px;
            }
            figure {
              margin: 0;
              overflow-wrap: anywhere;
            }
          </style>
          <h1>Control page</h1>
          ${[...Choice.all.values()].map(
            (choice) =>
              html`<form method="post" action="/operator/choices">
                <input type="hidden" name="name" value="${choice.name}" />
                <strong>${choice.name}</strong>
                ${choice.options.map(
                  (option) =>
                    html`<button name="value" value="${option}" ${option === choice.value ? 'disabled' : ''}>
                      ${option}
                    </button>`,
                )}
              </form>`,
          )}
          <form method="post" action="/operator/choices/reset">
            <strong>All choices except “Shape of answers”</strong>
            <button>reset</button>
          </form>
          <h2>Pass codes, to be held to a gate</h2>
          ${issuedCodes.map(
            (code) =>
              html`<form method="post" action="/operator/gate">
                <input type="hidden" name="code" value="${code.value}" />
                <strong>${code.holder}${isOver(code) ? ', run out' : ''}</strong>
                <input name="message" placeholder="Message" />
                <button name="verdict" value="accepted">accepted</button>
                <button name="verdict" value="refused">refused</button>
              </form>`,
          )}
          ${DECISIONS.map(
            ({ path, title, open }) =>
              html`<h2>${title}</h2>
                ${open().map(
                  ({ id, title, answers }) =>
                    html`<form method="post" action="/operator/${path}">
                      <input type="hidden" name="id" value="${id}" />
                      <strong>${title}</strong>
                      ${answers.map(
                        (answer) => html`<button name="answer" value="${answer}">${answer}</button>`,
                      )}
                    </form>`,
                )}`,
          )}
          <h2>Money taken</h2>
          ${[...charges].map(
            ([order, times]) =>
              html`<p ${times > 1 ? raw('style="color: red"') : ''}>
                ${order}: ${times === 1 ? 'once' : `${times} times`}
              </p>`,
          )}
          <h2>QR codes to scan</h2>
          <div class="codes">
            ${printedCodes.map(
              ({ title, text }) =>
                html`<figure>
                  <img src="${qrPicture(text)}" alt="" />
                  <figcaption>${title}<br /><code>${text}</code></figcaption>
                </figure>`,
            )}
          </div>
          <h2>Codes sent by SMS and e-mail</h2>
          <pre>${sentCodes.map(({ to, code }) => `${to}  ${code}`).join('\n')}</pre>
          <h2>Reports from the app</h2>
          <pre>${JSON.stringify(receivedReports, null, 2)}</pre>
        </html>`,
    ),
  )
  .get('/charges', (context) => context.json(Object.fromEntries(charges)))
  .get('/codes/:recipient', (context) => {
    const sent = sentCodes.find(({ to }) => to === context.req.param('recipient'))
    return sent ? context.text(sent.code) : context.notFound()
  })
  .post('/choices', async (context) => {
    const { name, value } = await context.req.parseBody()
    const isKnown = Choice.all.get(String(name))?.choose(value) ?? false
    return isKnown ? context.redirect('/operator') : context.text('No such choice', 400)
  })
  .post('/choices/reset', (context) => {
    for (const choice of Choice.all.values()) if (choice !== shape) choice.reset()
    return context.redirect('/operator')
  })
  .post('/gate', async (context) => {
    const { code, verdict, message } = await context.req.parseBody()
    const isKnown = await holdToGate(String(code), verdict === 'accepted', String(message ?? ''))
    return isKnown ? context.redirect('/operator') : context.text('No such code', 400)
  })

for (const { path, decide } of DECISIONS) {
  operator.post(`/${path}`, async (context) => {
    const { id, answer } = await context.req.parseBody()
    return decide(String(id), String(answer))
      ? context.redirect('/operator')
      : context.text('Nothing to decide', 400)
  })
}
