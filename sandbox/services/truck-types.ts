/** What truck booking adds to the GraphQL schema. */
export const truckTypes = `
  type TruckWeight {
    weight: Float
    weight_unit: String
  }
  type TruckDriver {
    id: Int
    driver_name: String
    mobile: String
  }
  type TruckPlace {
    name: String
    state: String
  }
  type TruckParty {
    user_id: String
    username: String
    full_name: String
    business_name: String
    profile_image: String
    role: Role
    ca_rating: String
    la_rating: String
    is_dummy: Boolean
    is_mq: Boolean
    zorvi_assured: Boolean
    "A JSON text that holds a JSON text."
    district: String
  }
  type TruckBooking {
    id: Int!
    logistics_id: String!
    display_id: String!
    user_id: String!
    status: String!
    dispatch_date: String
    created_at: String
    updated_at: String
    commodity: OrderCommodity
    variant: TruckWeight
    driver: TruckDriver
    driver_call_allowed: Boolean
    supplier: TruckParty
    buyer: TruckParty
    source_district: TruckPlace
    target_district: TruckPlace
    "A JSON text: the reason in each language."
    rejection_reason: String
    html_data: String
    supporting_images: [String!]
  }
  type TruckBookingPage {
    page: Int!
    count: Int!
    limit: Int!
    results: [TruckBooking!]!
  }
  "The members that come as a JSON text: steps, benefits, films, colours and looks."
  type TruckConfig {
    past_booking_count: Int
    have_past_booking: Boolean
    is_location_serviceable: Boolean
    show_logistic_card: Boolean
    next_available_booking_date: String
    agent_count: Int
    max_tool_tip_time: Int
    booking_benefits: String
    booking_benefits_title: String
    booking_steps: String
    booking_steps_title: String
    video_banners: String
    video_banners_title: String
    created_by_color_map: String
    status_formatting: String
  }
  input BookingInput {
    variant_id: Int!
    commodity_id: Int!
    user_id: String!
    target_district_id: String!
    source_district_id: String!
    "yyyy-MM-dd"
    dispatch_date: String!
  }
  input UpdateBookingInput {
    logistics_id: String!
    supplier_id: String
    buyer_id: String
    "All of them: they take the place of those that were there."
    supporting_images: [String!]
  }
  type CreatedBooking {
    id: Int!
    logistics_id: String!
  }
  type UpdatedBooking {
    supplier_id: String
    buyer_id: String
    supporting_images: [String!]
  }
`
