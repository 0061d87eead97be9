/** From 11 on the order has ended. */
export enum CourierOrderStatus {
  /**
   * Pending is 0, so a truthiness test would mistake a new order for one without a status.
   */
  Pending = 0,
  Preparing = 1,
  ReadyForPickup = 2,
  SearchingCourier = 3,
  CourierAssigned = 4,
  CourierAccepted = 5,
  CourierEnRoute = 6,
  CourierAtStore = 7,
  PickedUp = 8,
  OnTheWay = 9,
  /**
   * The last number of an order still under way. A status added to that part of the sequence must
   * stay below 11, and there is no free whole number left between the existing ones.
   */
  NearDelivery = 10,
  /**
   * The boundary: `status >= CourierOrderStatus.Delivered` is true for 11 to 14, so for cancelled,
   * failed and returned orders as well as delivered ones. To count successful deliveries, compare
   * for equality.
   */
  Delivered = 11,
  Cancelled = 12,
  Failed = 13,
  Returned = 14,
}

/**
 * Two labels differ by one word: 'Kurye Yolda' (6) is the courier on the way to the business,
 * before the parcel is picked up, while 'Yolda' (9) is the parcel on the way to the customer.
 */
export const COURIER_ORDER_STATUS_LABELS = {
  [CourierOrderStatus.Pending]: 'Beklemede',
  [CourierOrderStatus.Preparing]: 'Hazırlanıyor',
  [CourierOrderStatus.ReadyForPickup]: 'Hazır',
  [CourierOrderStatus.SearchingCourier]: 'Kurye Aranıyor',
  [CourierOrderStatus.CourierAssigned]: 'Kurye Atandı',
  [CourierOrderStatus.CourierAccepted]: 'Kurye Kabul Etti',
  [CourierOrderStatus.CourierEnRoute]: 'Kurye Yolda',
  [CourierOrderStatus.CourierAtStore]: 'Kurye İşletmede',
  [CourierOrderStatus.PickedUp]: 'Paket Alındı',
  [CourierOrderStatus.OnTheWay]: 'Yolda',
  [CourierOrderStatus.NearDelivery]: 'Yaklaştı',
  [CourierOrderStatus.Delivered]: 'Teslim Edildi',
  [CourierOrderStatus.Cancelled]: 'İptal',
  [CourierOrderStatus.Failed]: 'Başarısız',
  [CourierOrderStatus.Returned]: 'İade',
} satisfies Record<CourierOrderStatus, string>

/** Where an order came from. */
export enum ExternalPlatform {
  /**
   * Yemeksepeti is 0, so an order from it has a falsy platform.
   */
  Yemeksepeti = 0,
  Getir = 1,
  Trendyol = 2,
  Phone = 3,
  Website = 4,
  WalkIn = 5,
  Other = 6,
  MigrosYemek = 7,
  /** The business's own menu on the web, and the restaurants' marketplace. */
  PublicChannel = 8,
}

/**
 * PublicChannel is shown as the QR menu, although the value also covers orders from the
 * restaurants' marketplace.
 */
export const EXTERNAL_PLATFORM_LABELS = {
  [ExternalPlatform.Yemeksepeti]: 'Yemeksepeti',
  [ExternalPlatform.Getir]: 'Getir',
  [ExternalPlatform.Trendyol]: 'Trendyol',
  [ExternalPlatform.Phone]: 'Telefon',
  [ExternalPlatform.Website]: 'Website',
  [ExternalPlatform.WalkIn]: 'Walk-in',
  [ExternalPlatform.Other]: 'Diğer',
  [ExternalPlatform.MigrosYemek]: 'Migros Yemek',
  [ExternalPlatform.PublicChannel]: 'QR Menü',
} satisfies Record<ExternalPlatform, string>

/**
 * Delivery is 0, so check for a missing type by comparing with undefined.
 */
export enum PublicOrderType {
  Delivery = 0,
  Pickup = 1,
  Table = 2,
}

export const PUBLIC_ORDER_TYPE_LABELS = {
  [PublicOrderType.Delivery]: 'Paket',
  [PublicOrderType.Pickup]: 'Gel-Al',
  [PublicOrderType.Table]: 'Masa',
} satisfies Record<PublicOrderType, string>

/** Food platforms with which a business has an account. Numbered differently from `ExternalPlatform`. */
export enum IntegrationPlatform {
  /**
   * An integration's number can't be used as an order's platform without a conversion: Yemeksepeti
   * is 3 here but 0 in `ExternalPlatform`, where 3 means Phone, and MigrosYemek is 4 here but 7
   * there.
   */
  TrendyolYemek = 1,
  GetirYemek = 2,
  Yemeksepeti = 3,
  MigrosYemek = 4,
}

/**
 * Look up with the number of an integration, never with that of an order's platform: 1 gives
 * 'Trendyol Yemek' here and 'Getir' in `EXTERNAL_PLATFORM_LABELS`.
 */
export const INTEGRATION_PLATFORM_LABELS = {
  [IntegrationPlatform.TrendyolYemek]: 'Trendyol Yemek',
  [IntegrationPlatform.GetirYemek]: 'Getir Yemek',
  [IntegrationPlatform.Yemeksepeti]: 'Yemeksepeti',
  [IntegrationPlatform.MigrosYemek]: 'Migros Yemek',
} satisfies Record<IntegrationPlatform, string>

/**
 * The standing of the courier as a person, not of a delivery. Active is 0, so `if (status)` would
 * skip exactly the couriers who can work.
 */
export enum CourierStatus {
  Active = 0,
  AwaitingApproval = 1,
  Passive = 2,
  OnLeave = 3,
  Suspended = 4,
}

export const COURIER_STATUS_LABELS = {
  [CourierStatus.Active]: 'Aktif',
  [CourierStatus.AwaitingApproval]: 'Onay Bekliyor',
  [CourierStatus.Passive]: 'Pasif',
  [CourierStatus.OnLeave]: 'İzinli',
  [CourierStatus.Suspended]: 'Askıya Alındı',
} satisfies Record<CourierStatus, string>

/**
 * OnFoot is a member, so a courier without a vehicle still has a value here and needs no null.
 */
export enum CourierVehicleType {
  Motorcycle = 0,
  Bicycle = 1,
  Car = 2,
  OnFoot = 3,
  Scooter = 4,
}

export const COURIER_VEHICLE_LABELS = {
  [CourierVehicleType.Motorcycle]: 'Motosiklet',
  [CourierVehicleType.Bicycle]: 'Bisiklet',
  [CourierVehicleType.Car]: 'Araba',
  [CourierVehicleType.OnFoot]: 'Yaya',
  [CourierVehicleType.Scooter]: 'Scooter',
} satisfies Record<CourierVehicleType, string>

/**
 * Tells staff from freelancers; how either is paid is a separate choice, `CourierEmploymentType`.
 */
export enum CourierType {
  Staff = 0,
  Freelance = 1,
}

export const COURIER_TYPE_LABELS = {
  [CourierType.Staff]: 'Kadro',
  [CourierType.Freelance]: 'Serbest',
} satisfies Record<CourierType, string>

/** How a courier is paid. */
export enum CourierEmploymentType {
  Commission = 0,
  Salary = 1,
  PerDelivery = 2,
}

export const EMPLOYMENT_TYPE_LABELS = {
  [CourierEmploymentType.Commission]: 'Komisyonlu',
  [CourierEmploymentType.Salary]: 'Maaşlı',
  [CourierEmploymentType.PerDelivery]: 'Teslimat Başına',
} satisfies Record<CourierEmploymentType, string>

/**
 * Starts at 0 and has no Low, so its numbers don't fit `ConsultingPriority`: 1 is High here and
 * Low there.
 */
export enum DeliveryPriority {
  Normal = 0,
  High = 1,
  Urgent = 2,
}

export const DELIVERY_PRIORITY_LABELS = {
  [DeliveryPriority.Normal]: 'Normal',
  [DeliveryPriority.High]: 'Yüksek',
  [DeliveryPriority.Urgent]: 'Acil',
} satisfies Record<DeliveryPriority, string>

/** How the customer pays for a delivery. */
export enum CourierPaymentMethod {
  /**
   * Not the same numbers as `CourierPaymentStatus`, which is about what the courier is paid. This
   * one is about the customer's money.
   */
  Cash = 0,
  CreditCard = 1,
  Online = 2,
  /**
   * Separate from CreditCard (1): the label says that the card is used at the customer's door.
   */
  CardAtDoor = 3,
}

export const COURIER_PAYMENT_METHOD_LABELS = {
  [CourierPaymentMethod.Cash]: 'Nakit',
  [CourierPaymentMethod.CreditCard]: 'Kredi Kartı',
  [CourierPaymentMethod.Online]: 'Online',
  [CourierPaymentMethod.CardAtDoor]: 'Kapıda Kart',
} satisfies Record<CourierPaymentMethod, string>

/**
 * Starts at 1, unlike the other courier enums that begin at 0, so here 0 is no valid status.
 */
export enum OrderPaymentStatus {
  Awaited = 1,
  Paid = 2,
  Overdue = 3,
  Cancelled = 4,
}

export const ORDER_PAYMENT_STATUS_LABELS = {
  [OrderPaymentStatus.Awaited]: 'Ödeme Bekliyor',
  [OrderPaymentStatus.Paid]: 'Ödendi',
  [OrderPaymentStatus.Overdue]: 'Gecikmiş',
  [OrderPaymentStatus.Cancelled]: 'İptal',
} satisfies Record<OrderPaymentStatus, string>

/** Status of a vehicle that belongs to the business. */
export enum CourierVehicleStatus {
  /**
   * Free is 0, so look for an available vehicle with `=== CourierVehicleStatus.Free`.
   */
  Free = 0,
  InUse = 1,
  InMaintenance = 2,
}

/**
 * None is a real value in the middle of the range, not a marker for missing data, and the numbers
 * follow no order of meaning.
 */
export enum CourierVehicleFuelType {
  Petrol = 0,
  Electric = 1,
  None = 2,
  Diesel = 3,
  Hybrid = 4,
}

/**
 * The label for None names the cases it is meant for, bicycles and couriers on foot, which are
 * Bicycle (1) and OnFoot (3) in `CourierVehicleType`.
 */
export const COURIER_FUEL_LABELS = {
  [CourierVehicleFuelType.Petrol]: 'Benzin',
  [CourierVehicleFuelType.Electric]: 'Elektrik',
  [CourierVehicleFuelType.None]: 'Yok (Bisiklet/Yaya)',
  [CourierVehicleFuelType.Diesel]: 'Dizel',
  [CourierVehicleFuelType.Hybrid]: 'Hibrit',
} satisfies Record<CourierVehicleFuelType, string>
