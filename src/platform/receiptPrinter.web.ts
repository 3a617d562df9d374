/** A browser reaches no receipt printer: the jobs are kept, for whoever tries the application. */
const jobs: { payload: string; openDrawer: boolean }[] = [];
Object.assign(globalThis, { receiptJobs: jobs });

export async function printReceipt(payload: string, openDrawer: boolean): Promise<void> {
  jobs.push({ payload, openDrawer });
}
