export { DrawerSelectPatient } from './patients/DrawerSelectPatient';
export { DoctorAndPrescription } from './SaleDoctorRows';
