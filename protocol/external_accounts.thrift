// Linking external accounts to the player's own, and the responses of the web-shop and alpha logins.
namespace * quib.protocol.external_accounts

include "account.thrift"
include "external_login.thrift"

enum TEAlphaMigrationStatus {
  MIGRATING = 0,
  MIGRATED = 1,
}

struct TXSollaCredentials {
  1: optional string externalId
}

struct TXSollaLoginResponse {
  1: optional external_login.TCredentials credentials
  2: optional account.TAccessToken accessToken
  3: optional bool bindSuccess
  4: optional external_login.TPlayerAccountInfo playerInfo
}

struct TExternalLoginAlphaResponse {
  1: optional TEAlphaMigrationStatus alphaMigrationStatus
  2: optional bool success
  3: optional external_login.TCredentials credentials
  4: optional account.TAccessToken accessToken
  5: optional external_login.TPlayerAccountInfo socialProfile
}

struct TBindExternalAccountRequest {
  1: optional external_login.TExternalProvider provider
  2: optional map<external_login.TExternalProviderParameters, string> socialCredentialsParameters (secret = "true")
  3: optional bool force
}

struct TUnbindExternalAccountRequest {
  1: optional external_login.TExternalProvider provider
  2: optional map<external_login.TExternalProviderParameters, string> socialCredentialsParameters (secret = "true")
}
