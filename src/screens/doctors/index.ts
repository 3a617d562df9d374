export { DrawerSelectPatient } from './patients/DrawerSelectPatient';
export { unsentOf as unsentPrescriptionOf } from './prescriptions/unsent';
export { DoctorAndPrescription } from './SaleDoctorRows';
