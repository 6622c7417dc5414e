import { defineStore } from 'pinia'

/** The property bills chosen for one merged payment, and their numbers, each as JSON text. */
export const usePaymentStore = defineStore('payment', {
  state: () => ({ selectedBills: '', selectedBillNos: '' }),
  actions: {
    setSelectedBills({ bills, billNos }: { bills: string; billNos: string }) {
      this.selectedBills = bills
      this.selectedBillNos = billNos
    },
  },
})
