import { deleteCheque, revertCheque, type ChequeRow } from '@/api/cheques';

/** Takes an open cheque out of the register, or a cleared one back to the open ones. */
export const removalOf = ({ cheque_id, is_cheque_open }: ChequeRow) =>
  is_cheque_open
    ? {
        question: 'Are you sure you want to delete this cheque',
        send: (overwrites: boolean) => deleteCheque(cheque_id, overwrites || undefined),
        done: 'Cheque Deleted Successfully',
      }
    : {
        question: 'Are you sure you want to revert this cheque',
        send: async () => {
          const reply = await revertCheque(cheque_id);
          // There is no going on past doubts here: they refuse.
          return reply.statusCode === 501 ? { ...reply, statusCode: 500 } : reply;
        },
        done: 'Cheque Reverted Successfully',
      };
