// Accounts: registration, login, access tokens, the calls after a login, and the social identities linked to an
// account. A timezoneOffset is the device's offset from UTC in whole hours, unless another unit is given.
namespace * quib.protocol.account

enum TEDeviceType {
  UNKNOWN = 0,
  IOS = 1,
  ANDROID = 2,
  WEBPORTAL = 3,
  WINDOWS = 4,
}

enum TESocialPlatform {
  Facebook = 0,
  GooglePlay = 1,
  AppleGameCenter = 2,
}

// The data that prove a social identity: the keys of a socialCredentials map.
enum TESocialCredentialParameterType {
  SOCIAL_CRED_PARAM_PLAYER_ID = 0,
  GOOGLE_PLAY_CRED_PARAM_ACCESS_TOKEN = 1,
  APPLE_GAME_CENTER_SOCIAL_CRED_SALT = 2,
  APPLE_GAME_CENTER_SOCIAL_CRED_TIMESTAMP = 3,
  APPLE_GAME_CENTER_SOCIAL_CRED_SIGNATURE = 4,
  APPLE_GAME_CENTER_SOCIAL_CRED_PUBLIC_KEY_URL = 5,
  APPLE_GAME_CENTER_SOCIAL_NETWORK_ID_2019 = 6,
}

// The types of identity that can be linked to an account. The numbers differ from those of TESocialPlatform.
enum TEIntegrationType {
  GAME_CENTER = 0,
  GOOGLE_PLAY = 1,
  FACEBOOK = 2,
  APPLE_ACCOUNT = 3,
  GOOGLE_ACCOUNT = 4,
  KESTRIX_ID = 5,
}

// The data that a device stores to log in again.
struct TCredentials {
  1: optional string owner  // the account they belong to
  2: optional string login
  3: optional string password (secret = "true")
}

struct TAccessToken {
  1: optional string owner
  2: optional string key (secret = "true")  // travels in the header "accessToken"
}

struct TGooglePlayCredentials {
  1: optional string googlePlayAccessToken (secret = "true")
  2: optional string playerId
}

struct TFacebookCredentials {
  1: optional string fbid
  2: optional string fbAccessToken (secret = "true")
}

// The parts of Game Center's signed proof of identity.
struct TAppleGameCenterCredentials {
  1: optional string playerId
  2: optional string salt
  3: optional i64 timestamp
  4: optional string signature (secret = "true")
  5: optional string publicKeyUrl
  6: optional string appleGameCenterId2019  // the player's id under the newer scheme
}

// The game account that a social identity belongs to.
struct TSocialProfile {
  1: optional string playerName
  2: optional i32 playerLevel
  3: optional string playerId
}

struct TRegisterRequest {
  1: optional string deviceId
  3: optional TEDeviceType deviceType
  4: optional i64 timezoneOffset
  5: optional string advertisingId
  6: optional string vendorId
}

struct TRegisterResponse {
  1: optional TCredentials credentials
  2: optional TAccessToken accessToken
}

struct TInternalLoginRequest {
  1: optional TCredentials data
  2: optional string advertisingId
  3: optional string vendorId
  4: optional i32 timezoneOffset
}

struct TFacebookLoginRequest {
  1: optional TFacebookCredentials data
  2: optional string advertisingId
  3: optional string vendorId
  4: optional i32 timezoneOffset
}

struct TGooglePlayLoginRequest {
  1: optional TGooglePlayCredentials data
  2: optional string advertisingId
  3: optional string vendorId
  4: optional i32 timezoneOffset
}

struct TAppleGameCenterLoginRequest {
  1: optional TAppleGameCenterCredentials data
  2: optional string advertisingId
  3: optional string vendorId
  4: optional i32 timezoneOffset
}

struct TSocialLoginResponse {
  1: optional TCredentials credentials
  2: optional TAccessToken accessToken
}

struct TLoginV2Request {
  1: optional TCredentials credentials  // absent: a new device
  2: optional string advertisingId  // a single space if the device has none
  3: optional string vendorId  // a single space if the device has none
  4: optional i32 timezoneOffset
  5: optional string deviceId
  6: optional TEDeviceType deviceType
  7: optional string halvorToken (secret = "true")  // the device's token at the analytics collector
  8: optional string countryCode  // two letters
}

struct TLoginV2Response {
  1: optional TAccessToken accessToken
  2: optional TCredentials credentials  // to be stored for the next login
  3: optional TSocialProfile socialProfile  // the player's own profile, from which the game takes the player's name
  4: optional bool bound
}

// Login by a social identity.
struct TSocialLoginV2Request {
  1: optional TESocialPlatform platform
  2: optional map<TESocialCredentialParameterType, string> socialCredentials (secret = "true")
  3: optional string advertisingId
  4: optional string vendorId
  5: optional i32 timezoneOffset
  6: optional string deviceId
  7: optional TEDeviceType deviceType
  8: optional string halvorToken (secret = "true")
  9: optional string countryCode
}

struct TSocialLoginV2Response {
  1: optional TAccessToken accessToken
  2: optional TCredentials credentials
  3: optional TSocialProfile socialProfile
  4: optional bool bound
}

struct TProcessPlayerTasksRequest {
  1: optional i32 timezoneOffset
}

struct TProcessPlayerTasksResponse {
  1: optional bool requestIDFAPermission = false  // ask the player for the advertising identifier
}

struct TRegisterHalvorTokenRequest {
  1: optional string deviceToken (secret = "true")
}

struct TNotificationUpdateRequest {
  1: optional string pushNotificationToken (secret = "true")  // "NOT_USED" if the device has none
  2: optional bool enabled
}

struct TBindGooglePlayProfileRequest {
  1: optional TGooglePlayCredentials socialCredentials
}

struct TFindGooglePlayProfileRequest {
  1: optional TGooglePlayCredentials credentials
}

struct TUnbindGooglePlayProfileRequest {
  1: optional TGooglePlayCredentials credentials
}

struct TBindAppleGameCenterProfileRequest {
  1: optional TAppleGameCenterCredentials socialCredentials
}

struct TFindAppleGameCenterProfileRequest {
  1: optional TAppleGameCenterCredentials credentials
}

struct TUnbindAppleGameCenterProfileRequest {
  1: optional TAppleGameCenterCredentials credentials
}

struct TFindFacebookProfileRequest {
  1: optional TFacebookCredentials credentials
}

struct TFindSocialProfileResponse {
  1: optional string playerName
  2: optional i32 playerLevel
  3: optional string playerId
}

struct TBindV2Request {
  1: optional TESocialPlatform platform
  2: optional map<TESocialCredentialParameterType, string> socialCredentials (secret = "true")
  3: optional bool force
}

struct TBindV2Response {
  1: optional bool success
  2: optional TSocialProfile socialProfile
  3: optional TCredentials credentials
}

struct TUnbindV2Request {
  1: optional TESocialPlatform platform
  2: optional map<TESocialCredentialParameterType, string> socialCredentials (secret = "true")
}

struct TListSocialProfilesResponse {
  1: optional list<TEIntegrationType> connectedProfiles
  2: optional map<TEIntegrationType, string> connectedProfileIds
}
