/*
 * Answers a request for the map of an object's visits, and serves style sheets by file name. The
 * object's map entry names the records to read and their columns for place, date and person; the
 * rows are filtered, sorted by date and sent as JSON with a numbered marker each.
 */
import { writeText, writeXml } from '../../../kit/texts/xml.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { days, findObject, recordsFor } from '../businessData.ts'
import { readSheet } from '../details/sheets.ts'
import { errorReply } from '../errors.ts'
import { withOthers } from '../records/conditions.ts'
import type { Row } from '../records/recipes.ts'

/**
 * Counted after the filters and before the sort by date.
 */
const most = 50

/** What the record of an object's map says, in the order in which it happened. */
function placesOf({ visitor, values }: Asked): { row: Row; place: string }[] {
  const { map } = findObject(values.obj_name) ?? {}
  if (!map) return []
  const { object, place, since, by } = map
  // A criterion that is missing or blank becomes an empty text, which lets all rows through.
  const [wantedSince, wantedBy] = [since, by].map((name) => values[`Detail1.1.${name}`]?.trim() ?? '')
  const { columns } = findObject(object)!.forms[0]!
  return recordsFor(visitor, object)
    .rows()
    .filter((row) => (!wantedSince || days.read(row[since]!) >= days.read(wantedSince)) && (!wantedBy || row[by] === wantedBy))
    .slice(0, most)
    .sort((one, other) => days.read(one[since]!) - days.read(other[since]!))
    .map((row) => ({ row, place: withOthers(visitor, columns, row)[place]?.replace(/[()]/g, '') ?? '' }))
}

function sendMap(asked: Asked): string {
  const places = placesOf(asked)
  // Without places the answer is the bare word false. Past this line there is at least one, which
  // the last position below relies on.
  if (!places.length) return 'false'
  // The row travels as XML inside a JSON string, with one element for each of its columns.
  const details = (row: Row): string =>
    writeXml(
      'visit',
      Object.entries(row)
        .map(([name, value]) => writeXml(name, writeText(value)))
        .join(''),
    )
  return JSON.stringify({
    VISIT_INFO: places.map(({ row, place }, index) => ({
      geo_position: place,
      marker_color: `pinColor${index + 1}`,
      disp_locality: 'yes',
      details: [{ markerInfoXml: details(row) }],
    })),
    LAST_GEO_POS_INFO: [{ last_geo_pos: places.at(-1)!.place }],
  })
}

export const visitMaps: SessionAnswers = {
  'RIAWizardHandlerServlet GET_DATA': sendMap,
  'webwxp/xsl/': ({ values: { file = '' } }) => readSheet(file) ?? errorReply.named('E', `There is no style sheet "${file}".`),
}
