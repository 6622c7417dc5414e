/** Glyph names of the icon font, in the order of their code points. */
const GLYPHS = `
all audio back birthday-present close delete erase feedbacks help holiday-gifts home lbs-relocation
like-fill membership-level my-invoice platinum-vip pm25 robot-recovery-points search w00d w00n w01d w01n
w02 w03d w03n w04 w05 w06 w07 w08 w09 w10 w11 w12 w13d w13n w14 w15 w16 w17 w18 w19 w20 w24 w25 w26 w27
w28 w29 w30 w301 w302 w31 w53 address birthday child-info email gender location nickname notice office
carbon-dioxide humidity temperature album ali-pay photo-points photograph-items scan-points self-points
upload-files wechat-pay points-detail begin-date brand colors driving-license end-date id-card2
licence-plate parking-order braided-fabric-garbage coffee-grounds dangerous-garbage dry-refuse glass
metal paper-products plastic-garbage teapak-garbage wet-garbage activities alert disabled expired
felxible-space monthly-parking position rejected repairs unplayed verified approved go-to-the-mall
go-to-the-office points qr-code refresh add-guest-invitation building-name call date floor
id-card-classification id-card invitation-details invoice-bill mall navigate room-num file-type-jpg
file-type-pdf file-type-png my-card-coupon my-favorite my-message registration-activity cancelled
disapprove finished under-review my-bill space-coupon activity-location arrows-right like members price
time contacts hyperlink name-business phone save share about-velmora-plus authentication authorised-apps
language logout membership-agreement message-management personal-info plate-binding
plate-number-building privacy-policy security feedback order-number pending pictures problem-description
problem-feedback process rating submitted cash-coupon discount-coupon downward gift-coupon gift-voucher
parking-coupon upward ali-pay-2 ali-pay-3 wechat shuttle-bus parking-number parking-space
resident-management video reference-quote account-logout scan marital-status global-cell-phone account
disposed disposing launch-application pending-2 return withdraw service-application broaden shrink
expiration-time passport settings setup uploaded
`
  .trim()
  .split(/\s+/)

const FIRST_CODE_POINT = 0xe601

const characters = new Map(
  GLYPHS.map((name, index) => [name, String.fromCodePoint(FIRST_CODE_POINT + index)]),
)

/** The character that draws a glyph. A name that is no glyph is drawn as it is. */
export function glyph(name: string): string {
  return characters.get(name) ?? name
}
