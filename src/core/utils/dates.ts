import dayjs from 'dayjs'
import customParseFormat from 'dayjs/plugin/customParseFormat'
import isoWeek from 'dayjs/plugin/isoWeek'
import localizedFormat from 'dayjs/plugin/localizedFormat'
import weekOfYear from 'dayjs/plugin/weekOfYear'

for (const plugin of [customParseFormat, isoWeek, localizedFormat, weekOfYear]) dayjs.extend(plugin)

export { dayjs }
