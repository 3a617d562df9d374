// A page cannot ask for a finger. To try the fingerprint unlock in a browser, build with a stand-in for this file
// (ORVANTA_SWAP, see metro.config.js).
export const hasHardware = async (): Promise<boolean> => false;

export const isEnrolled = async (): Promise<boolean> => false;

export const authenticate = async (): Promise<boolean> => false;
