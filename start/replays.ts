import { replayWizard } from '../client/editor/requests/replayWizard.ts'
import { addReplay } from '../client/offline/sending/replays.ts'
import { replaySurvey } from '../client/reports/surveys/replaySurvey.ts'

/** How what waits on the phone is sent, beside transactions. */
for (const type of ['W', 'Z']) addReplay(type, replayWizard)
addReplay('S', replaySurvey)
