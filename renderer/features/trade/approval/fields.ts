import { InvoiceType } from '@/services/enums/documents'

const LINE_FIELDS = [
  'ProductName',
  'Quantity',
  'UnitPrice',
  'DiscountRate',
  'DiscountAmount',
  'VatRate',
  'VatAmount',
  'LineTotal',
  'Description',
  'LineNo',
]

/** The fields of a document that can be sent to the approval system. */
export interface ApprovalFields {
  header: readonly string[]
  line: readonly string[]
}

export const ORDER_FIELDS: ApprovalFields = {
  header: [
    'Id',
    'OrderNo',
    'OrderType',
    'Status',
    'OrderDate',
    'ExpectedDeliveryDate',
    'SupplierId',
    'CustomerId',
    'SubTotal',
    'TotalDiscount',
    'TotalVat',
    'TotalAmount',
    'Description',
    'WarehouseId',
  ],
  line: ['ProductName', 'ProductSku', ...LINE_FIELDS.slice(1)],
}

export const INVOICE_FIELDS: ApprovalFields = {
  header: [
    'Id',
    'InvoiceNo',
    'InvoiceType',
    'InvoiceDate',
    'DueDate',
    'Status',
    'SupplierId',
    'CustomerId',
    'SubTotal',
    'DiscountTotal',
    'VatTotal',
    'GrandTotal',
    'Description',
  ],
  line: LINE_FIELDS,
}

export const QUOTE_FIELDS: ApprovalFields = {
  header: [
    'Id',
    'QuoteNo',
    'QuoteType',
    'QuoteDate',
    'ValidUntil',
    'Status',
    'SupplierId',
    'CustomerId',
    'SubTotal',
    'TotalDiscount',
    'TotalVat',
    'TotalAmount',
    'Description',
    'ReferenceNo',
  ],
  line: LINE_FIELDS,
}

export const INVOICE_ENTITY_TYPES = {
  [InvoiceType.Sale]: 'SaleInvoice',
  [InvoiceType.Purchase]: 'PurchaseInvoice',
  [InvoiceType.SaleReturn]: 'SaleReturnInvoice',
  [InvoiceType.PurchaseReturn]: 'PurchaseReturnInvoice',
} satisfies Record<InvoiceType, string>
