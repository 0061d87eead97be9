/*
 * Lists the employees of one business when its row is opened in the staff comparison. The rows are
 * untyped records from the report, so every number passes through finiteOrZero before it is shown.
 */
import { type Column, DataTable } from '@/ui/DataTable'
import { finiteOrZero } from '@/utils/numbers'
import { FigureText } from './FigureText'

type StaffRow = Record<string, unknown>

/** The results of each employee of one business. */
export const StaffTable = ({ staff }: { staff: readonly StaffRow[] }) => (
  <DataTable label="Personel" rows={staff} rowKey={({ userId }, index) => String(userId ?? index)} columns={COLUMNS} />
)

/**
 * Makes a plain number column for the named field. It must stay above COLUMNS, which calls it
 * while the module loads.
 */
const count = (header: string, name: string): Column<StaffRow> => ({
  header,
  from: 'md',
  className: 'money',
  cell: row => finiteOrZero(row[name]),
})

const COLUMNS: Column<StaffRow>[] = [
  {
    header: 'Personel',
    // Only a real `true` marks the owner. Missing name parts are filtered out before joining, so a
    // last name of null leaves no stray space.
    cell: ({ firstName, lastName, isOwner }) =>
      [firstName, lastName, isOwner === true && '(Sahip)'].filter(Boolean).join(' '),
  },
  {
    header: 'Randevu',
    from: 'sm',
    className: 'money',
    // Completed appointments out of all: 8 of 10 reads "8/10".
    cell: row => `${finiteOrZero(row.completedAppointmentCount)}/${finiteOrZero(row.appointmentCount)}`,
  },
  count('Paket', 'packageSalesCount'),
  count('Ürün', 'productSalesCount'),
  count('İzin', 'leaveDays'),
  count('Müşteri', 'registeredCustomerCount'),
  {
    header: 'Gelir',
    className: 'money',
    cell: ({ totalRevenue }) => <FigureText column={{ tone: 'green' }} value={finiteOrZero(totalRevenue)} />,
  },
  {
    header: 'Kârlılık',
    className: 'money',
    cell: ({ netProfitability }) => <FigureText column={{ tone: 'sign' }} value={finiteOrZero(netProfitability)} />,
  },
]
