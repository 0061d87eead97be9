/*
 * Holds the addresses, pages and access rules as plain data that several parts read.
 * `featureRoutes.tsx` turns each row into a guarded route, `decideAccess` reads its roles and
 * module, and the sidebar derives from the same rows who sees an entry. `ROUTE_MODULE_KEYS` is
 * computed from the table for the menu, where `menuModule` takes the place of `module` if a row
 * has it: "printer-settings" depends on a module in the menu, while its page asks only for the
 * role. A change to a row therefore affects routing, access and menu together.
 */
import { InvoiceType, QuoteType } from '@/services/enums/documents'
import type { UserRole } from '@/services/enums/users'

/**
 * Every screen below "/": its address, its page and the roles that may open it. A page is the default export of the
 * file with that name, in any folder (see pageRegistry.tsx).
 */
export interface RouteRow {
  path: string
  /**
   * File name without ".tsx", ending in "Page" or "Layout", as the registry collects no other
   * files. `pageComponent` throws on an unknown name, and it runs for each row while the routes
   * are being built: one misspelled name stops the whole route list, not just its own screen.
   * Several rows may share a page, as the four invoice addresses share `InvoicesPage`. After
   * renaming a page file, change the name in all rows and children that use it.
   */
  page: string
  /** Undefined: every signed-in role except call-centre agents. */
  roles?: readonly `${UserRole}`[]
  /** The module that opens the page to staff, and without which the menu doesn't offer it. */
  module?: string
  /** As `module`, but for the menu only: the page itself opens to its roles without it. */
  menuModule?: string
  /**
   * Passed to the page as they are. `pageElement` also joins their values to the page's name as
   * the React key, so that changing from purchase to sales invoices mounts a new page instead of
   * keeping the old one's state. Rows that share a page should therefore differ in a value that
   * reads differently as text: two plain objects would both become "[object Object]" and give the
   * same key. Only the values enter the key, not the names of the props. Children get no props.
   */
  props?: Readonly<Record<string, unknown>>
  /** Pages shown inside this one, behind its guard. The page's own address redirects to the first. */
  children?: readonly { path: string; page: string }[]
}

/**
 * `as const` keeps the literal role names; a plain `string[]` wouldn't fit `roles`. Naming the
 * owner alone doesn't always shut staff out. If the row has a module outside
 * `STAFF_ROLE_BOUND_MODULE_KEYS`, the employee's grant decides: "services" opens to an employee
 * who was granted its module. "staff" has a role-bound module and "settings" has none, so both
 * send employees to their home page. To keep employees off a page that has a module, add that
 * module to the role-bound set too.
 */
const OWNER = ['SalonOwner'] as const
/**
 * Naming 'Staff' is not enough to let an employee in where the row has a module: `decideAccess`
 * still asks for the grant, and answers 'denied' without it. "customers" therefore needs a grant,
 * while "user-guide", which has no module, opens to all employees. For staff, a row with a module
 * that isn't role-bound behaves the same with this list as with `OWNER`; the difference counts for
 * rows without a module and for role-bound ones. Owners pass by their role, and a module switched
 * off affects only their menu.
 */
const BUSINESS = ['SalonOwner', 'Staff'] as const
/**
 * Roles are compared by name and none includes another: an administrator can't open a page whose
 * row lists only `OWNER` or `BUSINESS`, and is sent to the home page of the role instead. The rows
 * with this list have no module, so for them the role alone decides, and an employee can't reach
 * them through a grant. Giving such a row a module that isn't role-bound would change that,
 * because `decideAccess` then skips the role check for staff.
 */
const ADMIN = ['SystemAdmin'] as const
/**
 * Used for the reseller's settings and the fleet pages. The guard asks only for the role here.
 * Whether the reseller has a courier fleet is a matter of the menu: `itemVisible` shows the fleet
 * entries by `hasCourierFleet`, and the rows know nothing of it.
 */
const RESELLER = ['ResellerAdmin'] as const
/**
 * Either role is enough. The guard doesn't tell the two apart, so a page with this list has to
 * work for both. It covers the tenant pages, the pending salons and the bulk outreach; the other
 * rows for administrators use `ADMIN`, which refuses resellers.
 */
const PLATFORM = ['SystemAdmin', 'ResellerAdmin'] as const

/**
 * The order matters: `featureRoute` redirects the parent's own address, and any unknown one below
 * it, to the first page. "/tenants/7/setup" thus becomes "/tenants/7/setup/menu". Paths are
 * relative to the parent, and "qr-menu/custom-template" is a sibling of "qr-menu", not nested in
 * it. The same pages also have rows of their own for the owner, with modules. Here they stand
 * behind the parent's guard and follow its roles, since only `path` and `page` of a child are
 * read.
 */
const TENANT_SETUP_PAGES = [
  { path: 'menu', page: 'MenuPage' },
  { path: 'tables', page: 'RestoTablesPage' },
  { path: 'qr-menu', page: 'QrMenuPage' },
  { path: 'qr-menu/custom-template', page: 'QrMenuCustomTemplatePage' },
]

/**
 * The router ranks routes by how specific they are, not by their place here:
 * "katalog/technical-definitions" wins over "katalog/:id" in either order, so the grouping is
 * free. Nothing is inherited between rows. A detail page needs its own roles and module, and these
 * may differ from its list's: "hotel/reservations" names 'hotel_reservations', but
 * "hotel/reservations/:id" names 'hotel_folio'. A row without roles, such as "panel", opens to
 * every signed-in role but call-centre agents, so leaving them out by mistake widens access. A new
 * row doesn't appear in the menu until `SIDEBAR` gets an entry for it.
 */
export const ROUTE_TABLE: readonly RouteRow[] = [
  { path: 'dashboard', page: 'DashboardPage' },
  { path: 'panel', page: 'PanelPage' },
  { path: 'network-settings', page: 'NetworkSettingsPage' },

  // Call centre
  { path: 'tenant-usage-report', page: 'TenantUsageReportPage', roles: ADMIN },
  { path: 'admin/netsantral-config', page: 'NetsantralConfigPage', roles: ADMIN },
  { path: 'admin/call-center', page: 'CallQueuePage', roles: ADMIN },
  { path: 'admin/call-center/tenants/:id', page: 'CallCenterTenantPage', roles: ADMIN },
  { path: 'admin/call-center/callbacks', page: 'CallbacksPage', roles: ADMIN },
  { path: 'admin/call-center/agents', page: 'CallCenterAgentsPage', roles: ADMIN },
  { path: 'admin/call-center/calls', page: 'CallCenterCallsPage', roles: ADMIN },
  { path: 'admin/call-center/notes', page: 'CallCenterNotesPage', roles: ADMIN },
  { path: 'admin/call-center/performance', page: 'CallCenterPerformancePage', roles: ADMIN },

  // Platform administration
  { path: 'tenants', page: 'TenantsPage', roles: PLATFORM },
  { path: 'tenants/:id', page: 'TenantDetailPage', roles: PLATFORM },
  { path: 'tenants/:id/accounting', page: 'TenantAccountingPage', roles: PLATFORM },
  { path: 'tenants/:id/setup', page: 'TenantSetupPage', roles: PLATFORM, children: TENANT_SETUP_PAGES },
  { path: 'pending-salons', page: 'PendingSalonsPage', roles: PLATFORM },
  { path: 'admin/account-deletion-requests', page: 'AdminAccountDeletionRequestsPage', roles: ADMIN },
  { path: 'admin/support-tickets', page: 'AdminSupportTicketsPage', roles: ADMIN },
  { path: 'admin/support-tickets/:id', page: 'AdminSupportTicketDetailPage', roles: ADMIN },
  { path: 'admin/global-catalog', page: 'AdminGlobalCatalogPage', roles: ADMIN },
  { path: 'admin/jobs', page: 'AdminJobsPage', roles: ADMIN },
  { path: 'admin/module-settings', page: 'AdminModuleSettingsPage', roles: ADMIN },
  { path: 'admin/tenant-locations', page: 'AdminTenantLocationsPage', roles: ADMIN },

  // Admin messaging and outreach
  { path: 'admin/sms-config', page: 'AdminSmsConfigPage', roles: ADMIN },
  { path: 'admin/email-config', page: 'AdminEmailConfigPage', roles: ADMIN },
  { path: 'admin/bulk-outreach', page: 'AdminBulkOutreachPage', roles: PLATFORM },
  { path: 'admin/outreach-chat', page: 'AdminOutreachChatPage', roles: ADMIN },
  { path: 'admin/notification-logs', page: 'AdminNotificationLogsPage', roles: ADMIN },

  // Marketplace payout administration
  { path: 'admin/marketplace-settings', page: 'AdminMarketplaceSettingsPage', roles: ADMIN },
  { path: 'admin/marketplace-accounts', page: 'AdminMarketplaceAccountsPage', roles: ADMIN },
  { path: 'admin/marketplace-payments', page: 'AdminMarketplacePaymentsPage', roles: ADMIN },

  // Marketplace content and bazaars
  { path: 'admin/restaurant-reviews', page: 'AdminRestaurantReviewsPage', roles: ADMIN },
  { path: 'admin/product-approvals', page: 'AdminProductApprovalsPage', roles: ADMIN },
  { path: 'admin/bazaars', page: 'AdminBazaarsPage', roles: ADMIN },

  // Resellers and fleet
  { path: 'admin/resellers', page: 'AdminResellersPage', roles: ADMIN },
  { path: 'admin/resellers/:id', page: 'AdminResellerDetailPage', roles: ADMIN },
  { path: 'reseller/settings', page: 'ResellerSettingsPage', roles: RESELLER },
  { path: 'fleet/orders', page: 'FleetOrdersPage', roles: RESELLER },
  { path: 'fleet/couriers', page: 'FleetCouriersPage', roles: RESELLER },
  { path: 'fleet/reports', page: 'FleetReportsPage', roles: RESELLER },
  { path: 'fleet/courier-fees', page: 'FleetCourierFeesPage', roles: RESELLER },

  // Application shell
  { path: 'business-modes', page: 'BusinessModesPage', roles: OWNER },
  { path: 'user-guide', page: 'UserGuidePage', roles: BUSINESS },

  // Printing
  { path: 'printer-settings', page: 'PrinterSettingsPage', roles: OWNER, menuModule: 'printer_settings' },

  // Salon operations
  { path: 'staff', page: 'StaffPage', roles: OWNER, module: 'staff' },
  { path: 'staff/:id', page: 'StaffDetailPage', roles: OWNER, module: 'staff' },
  { path: 'services', page: 'ServicesPage', roles: OWNER, module: 'services' },
  { path: 'chairs', page: 'UnitsPage', roles: BUSINESS, module: 'chairs' },
  { path: 'appointments', page: 'AppointmentsPage', roles: BUSINESS, module: 'appointments' },
  { path: 'transactions', page: 'TransactionsPage', roles: BUSINESS, module: 'transactions' },
  { path: 'campaigns', page: 'CampaignsPage', roles: OWNER, module: 'campaigns' },
  { path: 'salon-profile', page: 'SalonProfilePage', roles: OWNER },
  { path: 'calendar-settings', page: 'CalendarSettingsPage', roles: OWNER },

  // Customers and loyalty
  { path: 'customers', page: 'CustomersPage', roles: BUSINESS, module: 'customers' },
  { path: 'customers/:id', page: 'CustomerDetailPage', roles: BUSINESS, module: 'customers' },
  { path: 'packages', page: 'PackagesPage', roles: OWNER, module: 'packages' },

  // Point of sale and cashier
  { path: 'pos', page: 'POSPage', roles: BUSINESS, module: 'pos' },
  { path: 'resto-pos', page: 'RestoPOSPage', roles: BUSINESS, module: 'resto_pos' },
  { path: 'pos-sales', page: 'PosSalesPage', roles: BUSINESS, module: 'pos_sales' },
  { path: 'receipts', page: 'ReceiptsPage', roles: BUSINESS, module: 'receipts' },
  { path: 'cashier', page: 'CashierPage', roles: BUSINESS, module: 'cashier' },

  // Restaurant floor and kitchen
  { path: 'kitchen', page: 'KitchenPage', roles: BUSINESS, module: 'kitchen' },
  { path: 'product-groups', page: 'ProductGroupsPage', roles: OWNER, module: 'product_groups' },
  { path: 'resto-tables', page: 'RestoTablesPage', roles: OWNER, module: 'resto_tables' },
  { path: 'resto-orders', page: 'RestoOrdersPage', roles: BUSINESS, module: 'resto_orders' },
  { path: 'resto-dashboard', page: 'RestoDashboardPage', roles: BUSINESS, module: 'resto_orders' },
  { path: 'resto-reports', page: 'RestoReportsPage', roles: OWNER, module: 'resto_orders' },

  // Menu and QR menu
  { path: 'menu-settings', page: 'MenuPage', roles: OWNER, module: 'resto_menu' },
  { path: 'menu-custom-template', page: 'QrMenuCustomTemplatePage', roles: OWNER, module: 'resto_menu' },
  { path: 'qr-menu', page: 'QrMenuPage', roles: OWNER, module: 'qr-menu' },

  // Fiscal registers
  { path: 'fiscal-register', page: 'FiscalRegisterPage', roles: OWNER, module: 'fiscal_register' },

  // Products and stock
  { path: 'products', page: 'ProductsPage', roles: BUSINESS, module: 'products' },
  { path: 'unit-conversions', page: 'UnitConversionsPage', roles: OWNER, module: 'unit_conversions' },
  { path: 'stock-movements', page: 'StockMovementsPage', roles: BUSINESS, module: 'stock_movements' },
  { path: 'warehouses', page: 'WarehousesPage', roles: OWNER, module: 'warehouses' },

  // Suppliers and purchasing
  { path: 'suppliers', page: 'SuppliersPage', roles: OWNER, module: 'suppliers' },
  { path: 'suppliers/:id', page: 'SupplierDetailPage', roles: OWNER, module: 'suppliers' },
  {
    path: 'supplier-customer-system',
    page: 'SupplierCustomerSystemPage',
    roles: OWNER,
    module: 'supplier_customer_system',
  },
  { path: 'quote-requests', page: 'QuoteRequestsPage', roles: OWNER, module: 'supplier_quotes' },
  { path: 'product-supplier-mappings', page: 'ProductSupplierMappingsPage', roles: OWNER, module: 'supplier_quotes' },

  // Orders, invoices and quotes
  {
    path: 'invoices/purchase',
    page: 'InvoicesPage',
    roles: OWNER,
    module: 'invoices',
    props: { invoiceType: InvoiceType.Purchase },
  },
  {
    path: 'invoices/sale',
    page: 'InvoicesPage',
    roles: OWNER,
    module: 'invoices',
    props: { invoiceType: InvoiceType.Sale },
  },
  {
    path: 'invoices/sale-return',
    page: 'InvoicesPage',
    roles: OWNER,
    module: 'invoices',
    props: { invoiceType: InvoiceType.SaleReturn },
  },
  {
    path: 'invoices/purchase-return',
    page: 'InvoicesPage',
    roles: OWNER,
    module: 'invoices',
    props: { invoiceType: InvoiceType.PurchaseReturn },
  },
  {
    path: 'invoices/cancellation-requests',
    page: 'InvoiceCancellationRequestsPage',
    roles: OWNER,
    module: 'cancellation_requests',
  },
  {
    path: 'quotes/purchase',
    page: 'QuotesPage',
    roles: OWNER,
    module: 'quotes',
    props: { quoteType: QuoteType.Purchase },
  },
  { path: 'quotes/sale', page: 'QuotesPage', roles: OWNER, module: 'quotes', props: { quoteType: QuoteType.Sale } },
  { path: 'orders', page: 'OrdersPage', roles: OWNER, module: 'orders' },
  { path: 'einvoice', page: 'EInvoiceSettingsPage', roles: OWNER, module: 'einvoice' },

  // Finance and accounting
  { path: 'staff-accounting', page: 'StaffAccountingPage', roles: OWNER, module: 'staff_accounts' },
  { path: 'expense-receipts', page: 'ExpenseReceiptsPage', roles: BUSINESS, module: 'expenses' },
  { path: 'activity-logs', page: 'ActivityLogsPage', roles: OWNER, module: 'activity_logs' },
  { path: 'cash-registers', page: 'CashRegistersPage', roles: OWNER, module: 'cash_registers' },
  { path: 'bank-accounts', page: 'BankAccountsPage', roles: OWNER, module: 'bank_accounts' },
  { path: 'credit-cards', page: 'CreditCardsPage', roles: OWNER, module: 'credit_cards' },
  { path: 'checks', page: 'ChecksPage', roles: OWNER, module: 'checks' },
  { path: 'promissory-notes', page: 'PromissoryNotesPage', roles: OWNER, module: 'promissory_notes' },
  { path: 'transfers', page: 'TransfersPage', roles: OWNER, module: 'transfers' },
  { path: 'financial-dashboard', page: 'FinancialDashboardPage', roles: OWNER, module: 'financial_dashboard' },
  { path: 'accounting', page: 'AccountingPage', roles: OWNER, module: 'accounting' },

  // Dashboards and reports
  { path: 'reports', page: 'ReportsPage', roles: OWNER, module: 'reports' },

  // Settings, branches and notifications
  { path: 'branches', page: 'BranchesPage', roles: OWNER },
  { path: 'virtual-pos', page: 'VirtualPosPage', roles: OWNER, module: 'virtual_pos' },
  { path: 'notifications', page: 'NotificationsPage', roles: OWNER, module: 'notifications' },
  { path: 'settings', page: 'SettingsPage', roles: OWNER },
  { path: 'branch-system', page: 'BranchSystemPage', roles: OWNER, module: 'branch_system' },

  // Online store and customer care
  { path: 'online-orders', page: 'OnlineOrdersPage', roles: BUSINESS, module: 'online_orders' },
  { path: 'menu-discount-codes', page: 'MenuDiscountCodesPage', roles: BUSINESS, module: 'qr-menu' },
  { path: 'restaurant-reviews', page: 'RestaurantReviewsPage', roles: BUSINESS, module: 'qr-menu' },
  { path: 'order-return-requests', page: 'OrderReturnRequestsPage', roles: BUSINESS, module: 'online_orders' },
  { path: 'customer-support-tickets', page: 'CustomerSupportTicketsPage', roles: BUSINESS, module: 'online_orders' },
  { path: 'product-questions', page: 'ProductQuestionsPage', roles: BUSINESS, module: 'online_orders' },
  { path: 'product-reviews', page: 'ProductReviewsPage', roles: BUSINESS, module: 'online_orders' },
  { path: 'shop-discount-codes', page: 'ShopDiscountCodesPage', roles: BUSINESS, module: 'online_orders' },
  { path: 'katalog', page: 'CatalogListPage', roles: BUSINESS, module: 'katalog' },
  {
    path: 'katalog/technical-definitions',
    page: 'CatalogTechnicalDefinitionsPage',
    roles: BUSINESS,
    module: 'katalog',
  },
  { path: 'katalog/:id', page: 'CatalogEditorPage', roles: BUSINESS, module: 'katalog' },

  // Integrations
  { path: 'cargo', page: 'CargoPage', roles: OWNER, module: 'cargo' },
  { path: 'workflow-integration', page: 'WorkflowIntegrationPage', roles: OWNER, module: 'order_approval_workflow' },
  {
    path: 'marketplace-integrations',
    page: 'MarketplaceIntegrationsPage',
    roles: OWNER,
    module: 'marketplace_integrations',
  },
  { path: 'marketplace-orders', page: 'MarketplaceOrdersPage', roles: OWNER, module: 'marketplace_integrations' },

  // Courier operations
  { path: 'courier/dashboard', page: 'CourierDashboardPage', roles: OWNER, module: 'courier' },
  { path: 'courier/orders', page: 'CourierOrdersPage', roles: OWNER, module: 'courier' },
  { path: 'courier/orders/:id', page: 'CourierOrderDetailPage', roles: OWNER, module: 'courier' },
  { path: 'courier/couriers', page: 'CourierListPage', roles: OWNER, module: 'courier' },
  { path: 'courier/couriers/:id', page: 'CourierDetailPage', roles: OWNER, module: 'courier' },
  { path: 'courier/live-map', page: 'CourierLiveMapPage', roles: OWNER, module: 'courier' },
  { path: 'courier/vehicles', page: 'CourierVehiclesPage', roles: OWNER, module: 'courier' },
  { path: 'courier/zones', page: 'CourierZonesPage', roles: OWNER, module: 'courier' },
  { path: 'courier/settings', page: 'CourierSettingsPage', roles: OWNER, module: 'courier' },

  // Courier finance and platforms
  { path: 'courier/accounting', page: 'CourierAccountingPage', roles: OWNER, module: 'courier' },
  { path: 'courier/payments', page: 'CourierPaymentsPage', roles: OWNER, module: 'courier' },
  { path: 'courier/reports', page: 'CourierReportsPage', roles: OWNER, module: 'courier' },
  { path: 'courier/integrations', page: 'CourierIntegrationsPage', roles: OWNER, module: 'courier' },
  { path: 'courier/zone-performance', page: 'CourierZonePerformancePage', roles: OWNER, module: 'courier' },
  { path: 'courier/customers', page: 'CourierCustomersPage', roles: OWNER, module: 'courier' },
  { path: 'courier/platform-ledger', page: 'CourierPlatformLedgerPage', roles: OWNER, module: 'courier' },

  // WhatsApp and payment links
  { path: 'payment-links', page: 'PaymentLinksPage', roles: BUSINESS, module: 'paymentlinks' },
  { path: 'whatsapp', page: 'WhatsAppInboxPage', roles: BUSINESS, module: 'whatsapp' },
  { path: 'whatsapp/connection', page: 'WhatsAppConnectionPage', roles: OWNER, module: 'whatsapp' },
  { path: 'whatsapp/templates', page: 'WhatsAppTemplatesPage', roles: BUSINESS, module: 'whatsapp' },
  { path: 'whatsapp/menu-bot', page: 'WhatsAppMenuBotPage', roles: BUSINESS, module: 'whatsapp' },

  // Hotel
  { path: 'hotel/dashboard', page: 'HotelDashboardPage', roles: BUSINESS, module: 'hotel_dashboard' },
  { path: 'hotel/room-types', page: 'HotelRoomTypesPage', roles: OWNER, module: 'hotel_roomtypes' },
  { path: 'hotel/rooms', page: 'HotelRoomsPage', roles: BUSINESS, module: 'hotel_rooms' },
  { path: 'hotel/reservations', page: 'HotelReservationsPage', roles: BUSINESS, module: 'hotel_reservations' },
  { path: 'hotel/reservations/:id', page: 'HotelReservationDetailPage', roles: BUSINESS, module: 'hotel_folio' },

  // Rent-a-car and vehicle gallery
  { path: 'rentacar/dashboard', page: 'RentacarDashboardPage', roles: BUSINESS, module: 'rentacar_fleet' },
  { path: 'rentacar/vehicles', page: 'RentacarVehiclesPage', roles: BUSINESS, module: 'rentacar_fleet' },
  { path: 'rentacar/classes', page: 'RentacarClassesPage', roles: OWNER, module: 'rentacar_fleet' },
  { path: 'rentacar/branches', page: 'RentacarBranchesPage', roles: OWNER, module: 'rentacar_fleet' },
  { path: 'rentacar/reservations', page: 'RentacarReservationsPage', roles: BUSINESS, module: 'rentacar_reservations' },
  { path: 'rentacar/pricing', page: 'RentacarPricingPage', roles: OWNER, module: 'rentacar_pricing' },
  { path: 'rentacar/campaigns', page: 'RentacarCampaignsPage', roles: OWNER, module: 'rentacar_campaigns' },
  { path: 'rentacar/online-settings', page: 'RentacarOnlineSettingsPage', roles: OWNER, module: 'rentacar_online' },
  { path: 'gallery', page: 'VehicleGalleryPage', roles: BUSINESS, module: 'vehicle_gallery' },

  // Maintenance
  { path: 'maintenance/dashboard', page: 'MaintenanceDashboardPage', roles: BUSINESS, module: 'maintenance' },
  { path: 'maintenance/equipment', page: 'MaintenanceEquipmentPage', roles: BUSINESS, module: 'maintenance' },
  { path: 'maintenance/calendar', page: 'MaintenanceCalendarPage', roles: BUSINESS, module: 'maintenance' },
  { path: 'maintenance/receipts', page: 'MaintenanceReceiptsPage', roles: BUSINESS, module: 'maintenance' },
  { path: 'maintenance/reports', page: 'MaintenanceReportsPage', roles: BUSINESS, module: 'maintenance' },

  // Production
  { path: 'production-dashboard', page: 'ProductionDashboardPage', roles: BUSINESS, module: 'production' },
  { path: 'production-machines', page: 'ProductionMachinesPage', roles: OWNER, module: 'production' },
  { path: 'production-bom', page: 'ProductionBomPage', roles: OWNER, module: 'production' },
  { path: 'production-orders', page: 'ProductionOrdersPage', roles: BUSINESS, module: 'production' },
  { path: 'production-plans', page: 'ProductionPlansPage', roles: OWNER, module: 'production' },
  { path: 'production-reports', page: 'ProductionReportsPage', roles: OWNER, module: 'production' },

  // Consulting
  { path: 'consulting/dashboard', page: 'ConsultingDashboardPage', roles: BUSINESS, module: 'consulting_dashboard' },
  { path: 'consulting/cases', page: 'ConsultingCasesPage', roles: BUSINESS, module: 'consulting_cases' },
  { path: 'consulting/cases/:id', page: 'ConsultingCaseDetailPage', roles: BUSINESS, module: 'consulting_cases' },
  { path: 'consulting/leads', page: 'ConsultingLeadsPage', roles: BUSINESS, module: 'consulting_leads' },
  {
    path: 'consulting/appointments',
    page: 'ConsultingAppointmentsPage',
    roles: BUSINESS,
    module: 'consulting_appointments',
  },
  { path: 'consulting/documents', page: 'ConsultingDocumentsPage', roles: BUSINESS, module: 'consulting_documents' },
  { path: 'consulting/payments', page: 'ConsultingPaymentsPage', roles: OWNER, module: 'consulting_payments' },
  { path: 'consulting/partners', page: 'ConsultingPartnersPage', roles: OWNER, module: 'consulting_partners' },
  { path: 'consulting/reports', page: 'ConsultingReportsPage', roles: BUSINESS, module: 'consulting_reports' },
  { path: 'consulting/settings', page: 'ConsultingSettingsPage', roles: OWNER, module: 'consulting_settings' },

  // Support
  { path: 'support-tickets', page: 'SupportTicketsPage', roles: BUSINESS, module: 'support_tickets' },
  { path: 'support-tickets/:id', page: 'SupportTicketDetailPage', roles: BUSINESS, module: 'support_tickets' },
]

/** The call-centre agents' own area, below "/call-center". */
export const CALL_CENTER_PAGES = [
  { path: '', page: 'CallQueuePage' },
  { path: 'tenants/:id', page: 'CallCenterTenantPage' },
  { path: 'callbacks', page: 'CallbacksPage' },
  { path: 'usage-report', page: 'UsageReportPage' },
  { path: 'change-password', page: 'ChangePasswordPage' },
]

/** Module key of a menu route, looked up by the exact path. */
export const ROUTE_MODULE_KEYS: ReadonlyMap<string, string> = new Map(
  ROUTE_TABLE.flatMap(({ path, module, menuModule = module }) =>
    menuModule ? [[`/${path}`, menuModule] as const] : [],
  ),
)
