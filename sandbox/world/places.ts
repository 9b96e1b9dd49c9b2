/*
 * Holds the table of mandi towns and answers the lookups on it: by id, by name, by typed text and
 * by distance. Short rows are expanded once, on loading, into records with an id and a state, and
 * everything else reads that one shared list. Its order carries meaning, as ids come from it and
 * searches keep it. The last functions turn a record into the shape that the services send, with
 * numbers as text and names per language.
 */
import { nameMap } from './name-map'

/** The states by the number that the census gives them. */
const states = {
  JK: { number: 1, en: 'Jammu and Kashmir', hi: 'जम्मू और कश्मीर' },
  HP: { number: 2, en: 'Himachal Pradesh', hi: 'हिमाचल प्रदेश' },
  PB: { number: 3, en: 'Punjab', hi: 'पंजाब' },
  UK: { number: 5, en: 'Uttarakhand', hi: 'उत्तराखंड' },
  HR: { number: 6, en: 'Haryana', hi: 'हरियाणा' },
  DL: { number: 7, en: 'Delhi', hi: 'दिल्ली' },
  RJ: { number: 8, en: 'Rajasthan', hi: 'राजस्थान' },
  UP: { number: 9, en: 'Uttar Pradesh', hi: 'उत्तर प्रदेश' },
  BR: { number: 10, en: 'Bihar', hi: 'बिहार' },
  AS: { number: 18, en: 'Assam', hi: 'असम' },
  WB: { number: 19, en: 'West Bengal', hi: 'पश्चिम बंगाल' },
  JH: { number: 20, en: 'Jharkhand', hi: 'झारखंड' },
  OD: { number: 21, en: 'Odisha', hi: 'ओडिशा' },
  CG: { number: 22, en: 'Chhattisgarh', hi: 'छत्तीसगढ़' },
  MP: { number: 23, en: 'Madhya Pradesh', hi: 'मध्य प्रदेश' },
  GJ: { number: 24, en: 'Gujarat', hi: 'गुजरात' },
  MH: { number: 27, en: 'Maharashtra', hi: 'महाराष्ट्र' },
  AP: { number: 28, en: 'Andhra Pradesh', hi: 'आंध्र प्रदेश' },
  KA: { number: 29, en: 'Karnataka', hi: 'कर्नाटक' },
  TN: { number: 33, en: 'Tamil Nadu', hi: 'तमिलनाडु' },
  TS: { number: 36, en: 'Telangana', hi: 'तेलंगाना' },
}

/**
 * The state is given by its key, so a misspelt one doesn't compile. The two numbers are latitude
 * and longitude, in degrees and in that order.
 */
type Town = [en: string, hi: string, district: string, districtHi: string, keyof typeof states, number, number]

/**
 * A row's position decides its id: Azadpur is 101, Lasalgaon 102, and the last of the 60 is 160. A
 * row put in the middle shifts every id after it, and with the ids the prices and rest days that
 * are computed from them, so new towns belong at the end. Some towns are also looked up by their
 * English name elsewhere, such as Indore for the trucks, and can't be renamed here alone.
 */
const towns: Town[] = [
  ['Azadpur', 'आज़ादपुर', 'North Delhi', 'उत्तरी दिल्ली', 'DL', 28.7075, 77.178],
  ['Lasalgaon', 'लासलगाँव', 'Nashik', 'नाशिक', 'MH', 20.149, 74.239],
  ['Pimpalgaon Baswant', 'पिंपलगाँव बसवंत', 'Nashik', 'नाशिक', 'MH', 20.17, 73.987],
  ['Vashi', 'वाशी', 'Thane', 'ठाणे', 'MH', 19.0745, 72.9978],
  ['Pune', 'पुणे', 'Pune', 'पुणे', 'MH', 18.5204, 73.8567],
  ['Nagpur', 'नागपुर', 'Nagpur', 'नागपुर', 'MH', 21.1458, 79.0882],
  ['Solapur', 'सोलापुर', 'Solapur', 'सोलापुर', 'MH', 17.6599, 75.9064],
  ['Sangli', 'सांगली', 'Sangli', 'सांगली', 'MH', 16.8524, 74.5815],
  ['Latur', 'लातूर', 'Latur', 'लातूर', 'MH', 18.4088, 76.5604],
  ['Jalgaon', 'जलगाँव', 'Jalgaon', 'जलगाँव', 'MH', 21.0077, 75.5626],
  ['Indore', 'इंदौर', 'Indore', 'इंदौर', 'MP', 22.7196, 75.8577],
  ['Neemuch', 'नीमच', 'Neemuch', 'नीमच', 'MP', 24.4764, 74.872],
  ['Mandsaur', 'मंदसौर', 'Mandsaur', 'मंदसौर', 'MP', 24.0768, 75.0693],
  ['Ujjain', 'उज्जैन', 'Ujjain', 'उज्जैन', 'MP', 23.1765, 75.7885],
  ['Dewas', 'देवास', 'Dewas', 'देवास', 'MP', 22.9676, 76.0534],
  ['Jabalpur', 'जबलपुर', 'Jabalpur', 'जबलपुर', 'MP', 23.1815, 79.9864],
  ['Kota', 'कोटा', 'Kota', 'कोटा', 'RJ', 25.2138, 75.8648],
  ['Jaipur', 'जयपुर', 'Jaipur', 'जयपुर', 'RJ', 26.9124, 75.7873],
  ['Alwar', 'अलवर', 'Alwar', 'अलवर', 'RJ', 27.553, 76.6346],
  ['Jodhpur', 'जोधपुर', 'Jodhpur', 'जोधपुर', 'RJ', 26.2389, 73.0243],
  ['Sri Ganganagar', 'श्री गंगानगर', 'Sri Ganganagar', 'श्री गंगानगर', 'RJ', 29.9038, 73.8772],
  ['Ahmedabad', 'अहमदाबाद', 'Ahmedabad', 'अहमदाबाद', 'GJ', 23.0225, 72.5714],
  ['Rajkot', 'राजकोट', 'Rajkot', 'राजकोट', 'GJ', 22.3039, 70.8022],
  ['Gondal', 'गोंडल', 'Rajkot', 'राजकोट', 'GJ', 21.9619, 70.7923],
  ['Unjha', 'ऊँझा', 'Mehsana', 'मेहसाणा', 'GJ', 23.8036, 72.391],
  ['Deesa', 'डीसा', 'Banaskantha', 'बनासकांठा', 'GJ', 24.2585, 72.1907],
  ['Surat', 'सूरत', 'Surat', 'सूरत', 'GJ', 21.1702, 72.8311],
  ['Agra', 'आगरा', 'Agra', 'आगरा', 'UP', 27.1767, 78.0081],
  ['Farrukhabad', 'फ़र्रुख़ाबाद', 'Farrukhabad', 'फ़र्रुख़ाबाद', 'UP', 27.3826, 79.584],
  ['Hapur', 'हापुड़', 'Hapur', 'हापुड़', 'UP', 28.7306, 77.7759],
  ['Kanpur', 'कानपुर', 'Kanpur Nagar', 'कानपुर नगर', 'UP', 26.4499, 80.3319],
  ['Lucknow', 'लखनऊ', 'Lucknow', 'लखनऊ', 'UP', 26.8467, 80.9462],
  ['Varanasi', 'वाराणसी', 'Varanasi', 'वाराणसी', 'UP', 25.3176, 82.9739],
  ['Khanna', 'खन्ना', 'Ludhiana', 'लुधियाना', 'PB', 30.6975, 76.2171],
  ['Amritsar', 'अमृतसर', 'Amritsar', 'अमृतसर', 'PB', 31.634, 74.8723],
  ['Jalandhar', 'जालंधर', 'Jalandhar', 'जालंधर', 'PB', 31.326, 75.5762],
  ['Abohar', 'अबोहर', 'Fazilka', 'फ़ाज़िल्का', 'PB', 30.1453, 74.1993],
  ['Karnal', 'करनाल', 'Karnal', 'करनाल', 'HR', 29.6857, 76.9905],
  ['Sirsa', 'सिरसा', 'Sirsa', 'सिरसा', 'HR', 29.5349, 75.0289],
  ['Solan', 'सोलन', 'Solan', 'सोलन', 'HP', 30.9045, 77.0967],
  ['Sopore', 'सोपोर', 'Baramulla', 'बारामूला', 'JK', 34.299, 74.47],
  ['Haldwani', 'हल्द्वानी', 'Nainital', 'नैनीताल', 'UK', 29.2183, 79.513],
  ['Patna', 'पटना', 'Patna', 'पटना', 'BR', 25.5941, 85.1376],
  ['Gulabbagh', 'गुलाबबाग', 'Purnia', 'पूर्णिया', 'BR', 25.7954, 87.5075],
  ['Muzaffarpur', 'मुज़फ़्फ़रपुर', 'Muzaffarpur', 'मुज़फ़्फ़रपुर', 'BR', 26.1209, 85.3647],
  ['Ranchi', 'राँची', 'Ranchi', 'राँची', 'JH', 23.3441, 85.3096],
  ['Kolkata', 'कोलकाता', 'Kolkata', 'कोलकाता', 'WB', 22.5726, 88.3639],
  ['Siliguri', 'सिलीगुड़ी', 'Darjeeling', 'दार्जिलिंग', 'WB', 26.7271, 88.3953],
  ['Guwahati', 'गुवाहाटी', 'Kamrup Metropolitan', 'कामरूप महानगर', 'AS', 26.1445, 91.7362],
  ['Bhubaneswar', 'भुवनेश्वर', 'Khordha', 'खोर्धा', 'OD', 20.2961, 85.8245],
  ['Raipur', 'रायपुर', 'Raipur', 'रायपुर', 'CG', 21.2514, 81.6296],
  ['Guntur', 'गुंटूर', 'Guntur', 'गुंटूर', 'AP', 16.3067, 80.4365],
  ['Kurnool', 'कुरनूल', 'Kurnool', 'कुरनूल', 'AP', 15.8281, 78.0373],
  ['Bowenpally', 'बोवेनपल्ली', 'Hyderabad', 'हैदराबाद', 'TS', 17.4729, 78.4828],
  ['Nizamabad', 'निज़ामाबाद', 'Nizamabad', 'निज़ामाबाद', 'TS', 18.6725, 78.0941],
  ['Kolar', 'कोलार', 'Kolar', 'कोलार', 'KA', 13.1362, 78.1291],
  ['Yeshwanthpur', 'यशवंतपुर', 'Bengaluru Urban', 'बेंगलुरु शहरी', 'KA', 13.0227, 77.5478],
  ['Hubballi', 'हुब्बल्लि', 'Dharwad', 'धारवाड़', 'KA', 15.3647, 75.124],
  ['Koyambedu', 'कोयम्बेडु', 'Chennai', 'चेन्नई', 'TN', 13.0694, 80.1914],
  ['Oddanchatram', 'ओड्डनचत्रम', 'Dindigul', 'डिंडीगुल', 'TN', 10.4853, 77.7519],
]

/** The mandi towns. What the services call a district id names one of these. */
export const places = towns.map(([en, hi, district, districtHi, state, latitude, longitude], index) => ({
  id: String(101 + index),
  city: { en, hi },
  district: { en: district, hi: districtHi },
  state: states[state],
  latitude,
  longitude,
}))

/**
 * Derived from the list, so it follows any field added there. Towns of one state share the same
 * state object; changing it through one place changes it for all of them.
 */
export type Place = (typeof places)[number]

/**
 * Ids are compared as strings. An unknown or empty id gives undefined, which callers have to
 * handle.
 */
export const placeWithId = (id: string) => places.find((place) => place.id === id)

/**
 * For names written in the code, not for typed text: the match is exact, capitals included. The
 * exclamation mark only quiets the compiler; an unknown name still gives undefined, and reading
 * its id then throws.
 */
export const placeNamed = (name: string) => places.find(({ city }) => city.en === name)!

/** Places whose town or district begins with the text come first, then those that contain it. */
export function placesMatching(text: string): Place[] {
  // An empty text is found at position 0 of every name, so it brings back all places in table
  // order.
  const wanted = text.trim().toLowerCase()
  const rank = ({ city, district }: Place) => {
    // English and Hindi names are both searched, but not the state: "Punjab" finds nothing, as no
    // town or district here contains it.
    const positions = [city.en, city.hi, district.en, district.hi].map((name) => name.toLowerCase().indexOf(wanted))
    // A name that begins with the text outweighs one that merely contains it. Where nothing
    // matches, all positions are -1 and the rank is 2, which is never asked for below.
    return positions.includes(0) ? 0 : positions.some((position) => position > 0) ? 1 : 2
  }
  // One pass per rank keeps the table order within each, and no place comes twice, since it has a
  // single rank. "nas" gives Lasalgaon and Pimpalgaon Baswant, whose district is Nashik, and after
  // them Deesa in Banaskantha and Varanasi.
  return [0, 1].flatMap((wantedRank) => places.filter((place) => rank(place) === wantedRank))
}

/**
 * Gives the ten nearest places, the nearest first. There is no limit to the distance, so a point
 * far from all of them still gets ten.
 */
export function placesNear(latitude: number, longitude: number): Place[] {
  // Degrees of longitude lie closer together away from the equator. At Azadpur's latitude of 28.7
  // the factor is about 0.88; without it, towns to the east and west would seem farther than they
  // are.
  const narrowing = Math.cos((latitude * Math.PI) / 180)
  // Measured in degrees of latitude on a flat map, not in kilometres. From Azadpur to Hapur it is
  // about 0.52. That is enough for putting places in order, but not for showing a distance.
  const distance = (place: Place) => Math.hypot(place.latitude - latitude, (place.longitude - longitude) * narrowing)
  // Sorting works in place, so it is done on a copy. Otherwise one search would reorder the shared
  // list, on whose order the computed traders and the text search rely.
  return [...places].sort((one, other) => distance(one) - distance(other)).slice(0, 10)
}

/** A place as the searches answer with it. */
export const placeItem = (place: Place) => ({
  district_id: place.id,
  city_name: nameMap(place.city),
  state_name: nameMap(place.state),
  lat: String(place.latitude),
  long: String(place.longitude),
})

/** The same inside a trader's record, where the state's number stands beside it. */
export const districtItem = (place: Place) => ({ ...placeItem(place), state: place.state.number })
