// Accounts: registration, logins, the player's record, name, titles and profile, and accounts elsewhere.
namespace * quib.protocol.endpoints.player

include "account.thrift"
include "account_progress.thrift"
include "external_accounts.thrift"
include "external_login.thrift"
include "player_accounts.thrift"
include "player_profiles.thrift"
include "profile_requests.thrift"
include "profile_settings.thrift"
include "reverse_lookup.thrift"
include "values.thrift"

service Player {
  account.TSocialLoginResponse AppleGameCenterLogin(1: account.TAppleGameCenterLoginRequest request)
    (path = "/authentication/v1/login/applegamecenter", method = "POST", token = "false", forms = "R")
  // The request contains the account's owner. The response is true if the access token is still valid.
  values.TBoolean CheckAccessTokenExpiration(1: values.TString request)
    (path = "/authentication/v2/checkAccessTokenExpiration", method = "POST", token = "false", forms = "R")
  // Also used for the first login on a new device, then without an access token. If no player is linked to the external
  // account, create a new one: after a refusal, a player who is signed in there could never start the game.
  external_login.TExternalLoginResponse ExternalLogin(1: external_login.TExternalLoginRequest request)
    (path = "/authentication/v2/externalLogin", method = "POST", forms = "R")
  external_accounts.TExternalLoginAlphaResponse ExternalLoginAlpha(1: external_login.TExternalLoginRequest request)
    (path = "/authentication/v2/externalLogin/alpha", method = "POST", forms = "R")
  account.TSocialLoginResponse FacebookLogin(1: account.TFacebookLoginRequest request)
    (path = "/authentication/v1/login/facebook", method = "POST", token = "false", forms = "R")
  account.TSocialLoginResponse GooglePlayLogin(1: account.TGooglePlayLoginRequest request)
    (path = "/authentication/v1/login/googleplay", method = "POST", token = "false", forms = "R")
  account.TAccessToken InternalLogin(1: account.TInternalLoginRequest request)
    (path = "/authentication/v1/login/internal", method = "POST", token = "false", forms = "R")
  account.TLoginV2Response LoginV2(1: account.TLoginV2Request request)
    (path = "/authentication/v2/login", method = "POST", token = "false", forms = "R")
  account.TRegisterResponse Register(1: account.TRegisterRequest request)
    (path = "/authentication/v1/register", method = "POST", token = "false", forms = "R")
  account.TSocialLoginV2Response SocialLoginV2(1: account.TSocialLoginV2Request request)
    (path = "/authentication/v2/sociallogin", method = "POST", token = "false", forms = "R")
  external_accounts.TXSollaLoginResponse XSollaSocialLogin(1: external_login.TXSollaLoginRequest request)
    (path = "/authentication/v2/xsollaLogin", method = "POST", token = "false", forms = "R")

  external_login.TBindExternalAccountResponse BindExternalAccount(1: external_accounts.TBindExternalAccountRequest request)
    (path = "/externalAuthentication/bind", method = "POST", forms = "R")
  void UnbindExternalAccount(1: external_accounts.TUnbindExternalAccountRequest request)
    (path = "/externalAuthentication/unbind", method = "POST", forms = "R")

  void BanUnderAgePlayer()
    (path = "/player/banUnderAgePlayer", method = "POST", forms = "N")
  player_accounts.TPlayerNameChangeResponse ChangePlayerName(1: player_accounts.TPlayerNameChangeRequest request)
    (path = "/player/v1/changePlayerName", method = "POST", forms = "R")
  player_accounts.TGetPlayerResponse GetPlayer()
    (path = "/player/v1/getPlayer", method = "POST", twice = "true", request = "any", body = "player_accounts.TPlayer", forms = "R")
  void ProcessPlayerAccessTasks(1: account.TProcessPlayerTasksRequest request)
    (path = "/player/v1/processPlayerAccessTasks", method = "POST", forms = "R")
  account.TProcessPlayerTasksResponse ProcessPlayerAccessTasksV2(1: account.TProcessPlayerTasksRequest request)
    (path = "/player/v1/processPlayerAccessTasksV2", method = "POST", forms = "R")
  void SetPlayerDeclaredAge(1: player_accounts.TSetPlayerAgeRequest request)
    (path = "/player/setDeclaredAge", method = "POST", forms = "R")
  void SetPlayerTermsOfServiceAcceptedInfo(1: player_accounts.TSetTermsOfServiceAcceptedInfoRequest request)
    (path = "/player/v1/setTermsOfServiceAcceptedInfo", method = "POST", twice = "true", forms = "R")
  void AddFavoriteCharacter(1: profile_settings.TFavoriteCharactersRequest request)
    (path = "/player/profile/addFavoriteCharacter", method = "POST", forms = "R")
  profile_settings.TFavoriteCharactersResponse GetFavoriteCharacters()
    (path = "/player/profile/getFavoriteCharacters", method = "POST", twice = "true", forms = "N")
  player_profiles.TPlayerProfileResponse GetMyProfile()
    (path = "/player/profile/getMyProfile", method = "POST", twice = "true", forms = "N")
  player_profiles.TPlayerProfileResponse GetPlayerProfile(1: profile_requests.TPlayerProfileRequest request)
    (path = "/player/profile/getPlayerProfile", method = "POST", twice = "true", forms = "R")
  void RemoveFavoriteCharacter(1: profile_settings.TFavoriteCharactersRequest request)
    (path = "/player/profile/removeFavoriteCharacter", method = "POST", forms = "R")
  profile_settings.TToggleLookingForAllianceResponse ToggleLookingForAlliance(1: profile_settings.TToggleLookingForAllianceRequest request)
    (path = "/player/profile/toggleLookingForAlliance", method = "POST", forms = "R")

  values.TBoolean AppleGameCenterProfileBind(1: account.TBindAppleGameCenterProfileRequest request)
    (path = "/social/v1/integration/applegamecenter/bind", method = "POST", forms = "R")
  account.TFindSocialProfileResponse AppleGameCenterProfileFind(1: account.TFindAppleGameCenterProfileRequest request)
    (path = "/social/v1/integration/applegamecenter/find", method = "POST", forms = "R")
  values.TBoolean AppleGameCenterProfileUnbind(1: account.TUnbindAppleGameCenterProfileRequest request)
    (path = "/social/v1/integration/applegamecenter/unbind", method = "POST", forms = "R")
  values.TBoolean GooglePlayProfileBind(1: account.TBindGooglePlayProfileRequest request)
    (path = "/social/v1/integration/googleplay/bind", method = "POST", forms = "R")
  account.TFindSocialProfileResponse GooglePlayProfileFind(1: account.TFindGooglePlayProfileRequest request)
    (path = "/social/v1/integration/googleplay/find", method = "POST", forms = "R")
  values.TBoolean GooglePlayProfileUnbind(1: account.TUnbindGooglePlayProfileRequest request)
    (path = "/social/v1/integration/googleplay/unbind", method = "POST", forms = "R")

  account.TBindV2Response BindV2(1: account.TBindV2Request request)
    (path = "/socialintegration/v2/bind", method = "POST", forms = "R")
  // The request contains the account's owner.
  account.TListSocialProfilesResponse ListSocialConnections()
    (path = "/socialintegration/v2/listPlayerSocialConnections", method = "POST", twice = "true", request = "any", body = "values.TString", forms = "R")
  void UnbindV2(1: account.TUnbindV2Request request)
    (path = "/socialintegration/v2/unbind", method = "POST", forms = "R")

  profile_settings.TBuyNameChangeResponse BuyChangePlayerName(1: profile_settings.TBuyNameChangeRequest request)
    (path = "/name/buyChangePlayerName", method = "POST", forms = "R4")
  account_progress.TGameNameConfig GameNameConfig()
    (path = "/name/getGameNameConfig", method = "POST", twice = "true", forms = "N3")
  player_accounts.TGetPlayerNameStatusResponse GetPlayerNameStatus()
    (path = "/name/getPlayerNameStatus", method = "POST", twice = "true", forms = "N3")

  profile_requests.TTermsOfServiceResponse GetTermsOfService()
    (path = "/tos/version", method = "GET", token = "false", request = "any", forms = "R")

  void ChangeActivePlayerTitle(1: profile_requests.TChangePlayerActiveTitleRequest request)
    (path = "/title/changePlayerTitle", method = "POST", forms = "R")
  void DisablePlayerTitle()
    (path = "/title/disablePlayerTitle", method = "POST", request = "any", forms = "R")
  profile_requests.TGetPlayerTitlesResponse GetPlayerTitles(1: reverse_lookup.TGetReverseLookupTargetsRequest request)
    (path = "/title/getPlayerTitles", method = "POST", twice = "true", body = "none", forms = "R")
  account_progress.TListGameTitleResponse ListGameTitles(1: reverse_lookup.TGetReverseLookupTargetsRequest request)
    (path = "/title/listGameTitles", method = "POST", twice = "true", body = "none", forms = "R")
}
