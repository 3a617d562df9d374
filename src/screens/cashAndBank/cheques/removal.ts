import { deleteCheque, revertCheque, type ChequeRow } from '@/api/cheques';

/** Takes an open cheque out of the register, or a cleared one back to the open ones. */
export const removalOf = (cheque: ChequeRow) =>
  cheque.is_cheque_open
    ? {
        question: 'Are you sure you want to delete this cheque',
        send: () => deleteCheque(cheque),
        done: 'Cheque Deleted Successfully',
      }
    : {
        question: 'Are you sure you want to revert this cheque',
        send: () => revertCheque(cheque),
        done: 'Cheque Reverted Successfully',
      };
