import { Hono } from 'hono'
import { Choice } from '../operator/choices'
import { ok } from '../reply'
import { signedIn } from '../session'

const questionnaires = new Choice('Questionnaires', ['none', 'one waits'])

export const questionnaire = new Hono()
  .get('/v1/scene/user', signedIn, (context) => ok(context, null))
  .get('/v1/my_questionnaire/show_reddot', signedIn, (context) =>
    context.json(questionnaires.value === 'one waits' ? 1 : 0),
  )
