import { writeData, writeXml } from '../../kit/texts/xml.ts'
import type { ReportComponent, ReportMetadata } from './reportMetadata.ts'

const single = { quote: "'" } as const
const writeWith = (name: string, inside: string, attributes: Record<string, string>): string =>
  writeXml(name, inside, Object.fromEntries(Object.entries(attributes).filter(([, value]) => value)), single)

function writeComponent({
  source,
  title,
  subtitle,
  refreshComponents,
  groups,
  chartProperties,
  layout,
  ...component
}: ReportComponent): string {
  const { type, icon, css, drilldown, linkedmetadata, linkTitle, groupName, object, keyColumn } = component
  const { name, from, isServlet } = source
  const columns = groups.map((group) => {
    const inside = group.columns.map(({ name: field_name, caption, align, renderAs: renderas, parentAxis: parentaxis }) =>
      writeWith('columns', '', { field_name, caption, align, renderas, parentaxis }),
    )
    return writeWith('column_group', inside.join(''), { id: group.id, col_group_title: group.title })
  })
  const parts = [
    writeXml('ComponentTitle', writeData(title)),
    subtitle && writeXml('component_subTitle', writeData(subtitle)),
    ...columns,
    writeWith('chart_properties', '', chartProperties),
    layout &&
      writeWith('layout', layout.isXml ? layout.markup : writeData(layout.markup), {
        orientation: layout.orientation,
        kind: layout.kind,
        width: layout.width,
        height: layout.height,
      }),
  ]
  return writeWith('component', parts.filter(Boolean).join(''), {
    type,
    datasource: name,
    source: from,
    dataSourceType: isServlet ? 'servlet' : 'datamodel',
    component_css: css,
    component_icon: icon,
    drilldown,
    linkedmetadata,
    linkTitle,
    groupName,
    moduleName: object,
    field_name: keyColumn,
    refreshComponents: refreshComponents.join(','),
  })
}

/** The description of a report, as `reportMetadata` reads it. */
export function writeReportMetadata({ title, subtitle, isFilterFirst, filters, views }: ReportMetadata): string {
  const written = filters.map(({ fieldName, label, parameter, type, moduleName, isOnTitle, values }) => {
    const choices = values.map(({ code, description }) => writeWith('value', writeData(description), { code }))
    const attributes = { field_name: fieldName, label, parameter, type, moduleName, show_ontitle: isOnTitle ? '1' : '0' }
    return writeWith('filter', choices.join(''), attributes)
  })
  const inside = [
    writeXml('page_title', writeData(title)),
    subtitle && writeXml('sub_title', writeData(subtitle)),
    writeWith('filters', written.join(''), { display: isFilterFirst ? 'Y' : 'N' }),
    ...views.map(({ id, name, components }) => writeWith('view', components.map(writeComponent).join(''), { id, name })),
  ]
  return JSON.stringify({ metaData: writeXml('Root', inside.join('')) })
}
