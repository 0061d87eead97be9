export enum SupportTicketCategory {
  General = 0,
  Technical = 1,
  Billing = 2,
  FeatureRequest = 3,
  Bug = 4,
  Integration = 5,
  Training = 6,
  Account = 7,
  Other = 99,
}
