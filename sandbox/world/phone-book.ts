/** Two who are registered and trade with nobody yet: a supplier for the buyers, a buyer for the suppliers. */
export const registeredContacts = [
  { mobile: '9000000011', role: 'la', name: 'Harpreet Singh', businessName: 'Singh Potato Farms' },
  { mobile: '9000000012', role: 'ca', name: 'Farida Khan', businessName: 'Khan Vegetable House' },
] as const

/**
 * Whom the phones of the demo know. Besides those two there are the demo's buyer and supplier, who know each other,
 * and people without an account.
 */
export const phoneBook = [
  { name: 'Anita Deshmukh', numbers: ['0253 200 0014', '+91 90000-00014'] },
  { name: 'Bharat Cold Storage', numbers: ['(011) 2000 0015'] },
  { name: 'Farida Khan', numbers: ['+91 90000 00012'] },
  { name: 'Harpreet Singh', numbers: ['090000 00011'] },
  { name: 'Mohan Lal Yadav', numbers: ['90000 00013'] },
  { name: 'Ramesh Gupta', numbers: ['+91 90000 00001'] },
  { name: 'Sunil Patil', numbers: ['+91 90000 00002'] },
  { name: 'ताराचंद जी', numbers: ['+91 90000 00016'] },
]
