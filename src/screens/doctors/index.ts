export { DrawerSelectPatient } from './patients/DrawerSelectPatient';
export { SelectPrescription } from './prescriptions/SelectPrescription';
export { DoctorAndPrescription } from './SaleDoctorRows';
