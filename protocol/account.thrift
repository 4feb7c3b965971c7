// Accounts: registration, login, the access token and what a login starts.
namespace * quib.protocol.account

enum TEDeviceType {
  UNKNOWN = 0,
  IOS = 1,
  ANDROID = 2,
  WEBPORTAL = 3,
  WINDOWS = 4,
}

// What a device stores to log in again.
struct TCredentials {
  1: optional string owner  // the account they belong to
  2: optional string login
  3: optional string password (secret = "true")
}

struct TAccessToken {
  1: optional string owner
  2: optional string key (secret = "true")  // travels in the header "accessToken"
}

struct TRegisterRequest {
  1: optional string deviceId
  3: optional TEDeviceType deviceType
  4: optional i64 timezoneOffset
  5: optional string advertisingId
  6: optional string vendorId
}

struct TProcessPlayerTasksResponse {
  1: optional bool requestIDFAPermission = false
}
