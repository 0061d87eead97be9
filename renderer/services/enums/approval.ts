/** The platform's decision about a product or menu item that a business wants to sell online. */
export enum OnlineApprovalStatus {
  Pending = 0,
  Approved = 1,
  Rejected = 2,
}
