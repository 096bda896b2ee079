import { ListPage } from '../../core/frame/lists/ListPage.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { MenuEntry } from '../../core/screens.ts'

/** What the user has to do with surveys, by the object that stands in the menu. */
export abstract class SurveyListPage<Row> extends ListPage<Row> {
  constructor(
    title: string,
    from: WallToWallPanel | undefined,
    protected readonly object: MenuEntry,
  ) {
    super(title, from)
    this.element.id = 'M_Survey'
  }
}
