// Whether the user proved in this run who they are: by a one-time password, the MPIN or the fingerprint.
// Never stored: each start begins without proof.
let checked = false;

export const markIdentityChecked = () => {
  checked = true;
};

export const isIdentityChecked = () => checked;

/** For a log-out or a forgotten MPIN: whoever comes next has proved nothing yet. */
export const forgetIdentityCheck = () => {
  checked = false;
};
