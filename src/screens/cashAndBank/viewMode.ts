/** The modes of the cheque screen, which are numbered. */
export enum EViewMode {
  add = 1,
  edit = 2,
  view = 3,
}
