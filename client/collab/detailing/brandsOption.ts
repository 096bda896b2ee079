import presentation from 'lucide-static/icons/presentation.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { canOpen, openScreen } from '../../core/screens.ts'
import type { Acted } from '../../objects/actions/Acted.ts'
import type { RecordOption } from '../../objects/actions/recordOptions.ts'
import { text } from '../texts.ts'

/** Visits in which products are presented. */
const visits = /^dcdet_wiz$/i

/** From such a visit to all that can be shown there; it stays open meanwhile. */
export const brandsOption = ({ details, from }: Acted): RecordOption | undefined =>
  visits.test(details.name) && canOpen('brands')
    ? { title: text.brands, icon: () => icon(presentation), forSeveral: false, isGrave: false, run: () => openScreen('brands', {}, from()) }
    : undefined
