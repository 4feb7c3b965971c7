// Login by an account elsewhere: a social network, the publisher's identity service or the web shop.
namespace * quib.protocol.external_login

include "account.thrift"

enum TExternalProvider {
  FACEBOOK = 0,
  GOOGLE_PLAY = 1,
  GOOGLE_ACCOUNT = 2,
  APPLE_GAME_CENTER = 3,
  APPLE_ACCOUNT = 4,
  XSOLLA = 5,
  KESTRIX_ID = 6,
}

// The data that prove the sign-in at a provider: the keys of a socialCredentialsParameters map.
enum TExternalProviderParameters {
  EXTERNAL_PROVIDER_ACCOUNT_IDENTIFIER = 0,
  EXTERNAL_VALIDATION_TOKEN = 1,
  APPLE_GAME_CENTER_SOCIAL_CRED_SALT = 2,
  APPLE_GAME_CENTER_SOCIAL_CRED_TIMESTAMP = 3,
  APPLE_GAME_CENTER_SOCIAL_CRED_SIGNATURE = 4,
  APPLE_GAME_CENTER_SOCIAL_CRED_PUBLIC_KEY_URL = 5,
  APPLE_AUTH_CODE = 6,
}

struct TFacebookCredentials {
  1: optional string externalId
} (scope = "External")

struct TAppleAccountCredentials {
  1: optional string externalId
}

struct TAppleGameCenterCredentials {
  1: optional string externalId
} (scope = "External")

struct TGooglePlayCredentials {
  1: optional string externalId
} (scope = "External")

struct TKestrixIdCredentials {
  1: optional string externalId
}

// The external accounts bound to a game account; any number of them.
struct TExternalCredentials {
  1: optional TFacebookCredentials facebookCredentials
  2: optional TAppleAccountCredentials appleAccountCredentials
  3: optional TAppleGameCenterCredentials appleGameCenterCredentials
  4: optional TGooglePlayCredentials googlePlayCredentials
  5: optional TKestrixIdCredentials kestrixIdCredentials
}

// The device's credentials together with the external accounts; reads as account.TCredentials too.
struct TCredentials {
  1: optional string owner
  2: optional string login
  3: optional string password (secret = "true")
  4: optional TExternalCredentials externalCredentials
} (scope = "External")

struct TPlayerAccountInfo {
  1: optional string playerId
  2: optional string playerName
  3: optional i32 playerLevel
}

struct TExternalLoginRequest {
  1: optional string deviceId
  2: optional TExternalProvider provider
  3: optional map<TExternalProviderParameters, string> socialCredentialsParameters (secret = "true")
  4: optional string halvorToken (secret = "true")  // the device's token at the analytics collector
  5: optional string advertisingId
  6: optional string vendorId
  7: optional i32 timezoneOffset  // whole hours
  8: optional string countryCode  // two letters
  9: optional bool requireCredentials
}

struct TExternalLoginResponse {
  1: optional bool success
  2: optional TCredentials credentials
  3: optional bool bound
  4: optional account.TAccessToken accessToken
  5: optional TPlayerAccountInfo socialProfile
}

struct TXSollaLoginRequest {
  1: optional string deviceId
  2: optional TExternalProvider provider
  3: optional string jwt (secret = "true")
  4: optional string halvorToken (secret = "true")
  5: optional string advertisingId
  6: optional string vendorId
  7: optional i32 timezoneOffset  // whole hours
  8: optional string countryCode  // two letters
}

// If the external account already belongs to another player, the request isn't refused: success is false, and the
// credentials are the complete login of that player. This is how players continue their game on a second device.
struct TBindExternalAccountResponse {
  1: optional bool success
  2: optional TCredentials credentials
  3: optional TPlayerAccountInfo socialProfile  // the account it is bound to now
}
