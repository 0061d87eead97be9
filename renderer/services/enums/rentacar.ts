/**
 * Defines the codes of the car rental module, covering vehicles, reservations, prices, fuel rules,
 * payments and discounts, with the Turkish labels for them. The enum tables use `satisfies`, so
 * each must have exactly the keys of its enum. The expiry table is different: its keys are texts
 * from the server and its type is partial, so a lookup can give undefined and the caller needs a
 * fallback.
 */
export enum FuelType {
  Petrol = 0,
  Diesel = 1,
  Lpg = 2,
  Hybrid = 3,
  Electric = 4,
}

/**
 * The gallery enums reuse this table by number, so changing a code or a text here also changes
 * what the gallery shows.
 */
export const FUEL_TYPE_LABELS = {
  [FuelType.Petrol]: 'Benzin',
  [FuelType.Diesel]: 'Dizel',
  [FuelType.Lpg]: 'LPG',
  [FuelType.Hybrid]: 'Hibrit',
  [FuelType.Electric]: 'Elektrik',
} satisfies Record<FuelType, string>

export enum TransmissionType {
  Manual = 0,
  Automatic = 1,
  SemiAutomatic = 2,
}

/**
 * Also reused by the gallery: code 2 must stay SemiAutomatic in both places.
 */
export const TRANSMISSION_TYPE_LABELS = {
  [TransmissionType.Manual]: 'Manuel',
  [TransmissionType.Automatic]: 'Otomatik',
  [TransmissionType.SemiAutomatic]: 'Yarı Otomatik',
} satisfies Record<TransmissionType, string>

/**
 * Reserved is 4, after OutOfService, so "usable" cannot be expressed as a range of codes.
 */
export enum RentalVehicleStatus {
  Available = 0,
  Rented = 1,
  Maintenance = 2,
  OutOfService = 3,
  Reserved = 4,
}

export const RENTAL_VEHICLE_STATUS_LABELS = {
  [RentalVehicleStatus.Available]: 'Müsait',
  [RentalVehicleStatus.Rented]: 'Kirada',
  [RentalVehicleStatus.Maintenance]: 'Bakımda',
  [RentalVehicleStatus.OutOfService]: 'Hizmet Dışı',
  [RentalVehicleStatus.Reserved]: 'Rezerve',
} satisfies Record<RentalVehicleStatus, string>

export enum VehicleOwnership {
  Owned = 0,
  Leased = 1,
  SubRented = 2,
}

export const VEHICLE_OWNERSHIP_LABELS = {
  [VehicleOwnership.Owned]: 'Mülkiyet',
  [VehicleOwnership.Leased]: 'Kiralık',
  [VehicleOwnership.SubRented]: 'Alt Kiralama',
} satisfies Record<VehicleOwnership, string>

/**
 * CheckedOut is seen from the vehicle's side: its label says that the car was handed over, so the
 * rental is running. In the hotel enum the same name means that the guest has left. Returned (3)
 * and Completed (4) are separate, so a car that is back does not yet make the reservation
 * complete.
 */
export enum RentalReservationStatus {
  Draft = 0,
  Confirmed = 1,
  CheckedOut = 2,
  Returned = 3,
  Completed = 4,
  Cancelled = 5,
  NoShow = 6,
}

export const RENTAL_RESERVATION_STATUS_LABELS = {
  [RentalReservationStatus.Draft]: 'Taslak',
  [RentalReservationStatus.Confirmed]: 'Onaylandı',
  [RentalReservationStatus.CheckedOut]: 'Teslim Edildi',
  [RentalReservationStatus.Returned]: 'İade Alındı',
  [RentalReservationStatus.Completed]: 'Tamamlandı',
  [RentalReservationStatus.Cancelled]: 'İptal',
  [RentalReservationStatus.NoShow]: 'Gelmedi',
} satisfies Record<RentalReservationStatus, string>

export enum ReservationChannel {
  WalkIn = 0,
  Phone = 1,
  Online = 2,
  Agency = 3,
}

export const RESERVATION_CHANNEL_LABELS = {
  [ReservationChannel.WalkIn]: 'Ofisten',
  [ReservationChannel.Phone]: 'Telefon',
  [ReservationChannel.Online]: 'Online',
  [ReservationChannel.Agency]: 'Acente',
} satisfies Record<ReservationChannel, string>

export enum RentalRateType {
  Daily = 0,
  Weekly = 1,
  Monthly = 2,
}

export const RENTAL_RATE_TYPE_LABELS = {
  [RentalRateType.Daily]: 'Günlük',
  [RentalRateType.Weekly]: 'Haftalık',
  [RentalRateType.Monthly]: 'Aylık',
} satisfies Record<RentalRateType, string>

/**
 * The model decides how an extra's price is read: as an amount for each day, as one amount for the
 * rental, or as a percentage. The same figure 10 thus means different sums under codes 0, 1 and 2.
 */
export enum ExtraPricingModel {
  PerDay = 0,
  PerRental = 1,
  Percentage = 2,
}

export const EXTRA_PRICING_MODEL_LABELS = {
  [ExtraPricingModel.PerDay]: 'Günlük',
  [ExtraPricingModel.PerRental]: 'Kiralama Başına',
  [ExtraPricingModel.Percentage]: 'Yüzde',
} satisfies Record<ExtraPricingModel, string>

/**
 * The labels name the tank's level at handover first and at return second; Prepaid stands outside
 * that pattern.
 */
export enum FuelPolicy {
  FullToFull = 0,
  FullToEmpty = 1,
  Prepaid = 2,
}

export const FUEL_POLICY_LABELS = {
  [FuelPolicy.FullToFull]: 'Dolu-Dolu',
  [FuelPolicy.FullToEmpty]: 'Dolu-Boş',
  [FuelPolicy.Prepaid]: 'Ön Ödemeli',
} satisfies Record<FuelPolicy, string>

/**
 * These codes differ from `PaymentMethod`: 1 is CreditCard here but Cash there, and BankTransfer
 * is 2 here but 4 there. Convert by member, and never pass the number across.
 */
export enum RentalPaymentMethod {
  Cash = 0,
  CreditCard = 1,
  BankTransfer = 2,
  VirtualPos = 3,
  Other = 4,
}

export const RENTAL_PAYMENT_METHOD_LABELS = {
  [RentalPaymentMethod.Cash]: 'Nakit',
  [RentalPaymentMethod.CreditCard]: 'Kredi Kartı',
  [RentalPaymentMethod.BankTransfer]: 'Banka Transferi',
  [RentalPaymentMethod.VirtualPos]: 'Sanal POS',
  [RentalPaymentMethod.Other]: 'Diğer',
} satisfies Record<RentalPaymentMethod, string>

/**
 * Percentage is 0 here but 2 in `ExtraPricingModel`, so the two codes cannot share a check. The
 * Fixed label names the currency, TL.
 */
export enum RentalDiscountType {
  Percentage = 0,
  Fixed = 1,
}

export const RENTAL_DISCOUNT_TYPE_LABELS = {
  [RentalDiscountType.Percentage]: 'Yüzde (%)',
  [RentalDiscountType.Fixed]: 'Sabit Tutar (TL)',
} satisfies Record<RentalDiscountType, string>

/** The documents of a vehicle that expire, by the server's names for them. */
export const EXPIRY_TYPE_LABELS: Partial<Record<string, string>> = {
  kasko: 'Kasko',
  trafik: 'Trafik Sigortası',
  muayene: 'Muayene',
}
