import { Hono } from 'hono'
import { Choice } from '../operator/choices'
import { ok } from '../reply'
import { signedIn } from '../session'

const feedback = new Choice('Feedback at a site', ['taken', 'not taken'])

export const feedbackService = new Hono().get('/v1/config/detail/:lbsId', signedIn, (context) =>
  ok(context, feedback.value === 'taken' ? { lbsId: context.req.param('lbsId') } : null),
)
