#include "source/Features/Profile/Accounts/AccountTabCells.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Profile/Accounts/AccountConflict.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Account/AchievementFacade.h"
#include "source/Game/Account/GooglePlayGameServicesNativeHelper.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BaseAccountTabCellViewModel, ViewModel, IsAvailableBinding, IsAccountBoundBinding,
         AccountLinkedAnimationBinding, ProfilePictureBinding, ProfileNameBinding, HandleBindButtonPressed,
         HandleUnbindButtonPressed);
DESCRIBE(PlatformAccountTabCellViewModel, BaseAccountTabCellViewModel);
DESCRIBE(GooglePlayAccountTabCellViewModel, PlatformAccountTabCellViewModel, IsAchievementsButtonEnabled,
         HandleAchievementsButtonPressed);
DESCRIBE(GameCenterAccountTabCellViewModel, PlatformAccountTabCellViewModel);
DESCRIBE(LoginAccountTabCellViewModel, BaseAccountTabCellViewModel);
DESCRIBE(FacebookAccountTabCellViewModel, LoginAccountTabCellViewModel);
DESCRIBE(KestrixIdAccountTabCellViewModel, LoginAccountTabCellViewModel);
DESCRIBE(AppleSignInAccountTabCellViewModel, BaseAccountTabCellViewModel);

using Cell = BaseAccountTabCellViewModel;
using Morvent::UIManager;

static AccountSystem& Me() { return AccountSystem::Instance(); }

// ---- What all cells do

void Cell::HandleBindButtonPressed() {
  AccountEnableBindingChanged(false);
  BindAccount(false);
}
void Cell::HandleUnbindButtonPressed() {
  AccountEnableBindingChanged(false);
  UnbindAccount();
}

void Cell::UpdateUserExternalAccountProfile(const ExternalProfileInfo& profile) {
  if (profile.Picture) ProfilePictureBinding = profile.Picture;
  ProfileNameBinding = profile.Name;
}

void Cell::DisplayUnbindConfirmationPopup(const ExternalProfileInfo& profile) {
  UIManager::Instance().ChangeState(
      ProfileStates::REMOVE_SOCIAL_CONNECTION,
      RemoveSocialConnectionMessageData{.ProfileInfo = profile,
                                        .OnCancelAction = Engine::Bind<&Cell::EnableButtons>(this),
                                        .OnConfirmAction = Engine::Bind(this, [this](const ExternalProfileInfo& shown) {
                                          OnConfirmUnbindPressed(shown);
                                        })});
}

void Cell::ShowFailure() const {
  UIManager::Instance().ChangeState(ProfileStates::ACCOUNT_BIND_ERROR,
                                    AccountConflictHelper::LocalizeSocialConnection(SocialProviderType()));
}

// Afterwards the tab requests the current state, even after a failure.
AccountSystem::Done Cell::UnbindResponse() {
  return Engine::Bind(this, [this](bool) { AccountBoundStateChanged(); });
}

AccountSystem::BindHandler Cell::BindResponse() {
  return Engine::Bind(this,
                      [this](bool isSuccess, const std::optional<ExternalProfileInfo>& profile,
                             const std::optional<LoginData>& otherLogin, const std::optional<PlayerInfo>& otherPlayer) {
                        const ExternalProfileInfo known = profile.value_or(ExternalProfileInfo());
                        if (!isSuccess && otherLogin && otherLogin->Owner != Me().Owner()) {
                          return ShowConflict(known, *otherLogin, otherPlayer.value_or(PlayerInfo()));
                        }
                        auto& analytics = AnalyticsManager::Instance();
                        if (isSuccess) {
                          analytics.TrackClientReset("Social Login Connected", false);
                          analytics.TrackConnect(profile);
                          CallLater(1, [isNew = GuardFlag(AccountLinkedAnimationBinding)] {});
                        } else {
                          analytics.TrackClientSocialError("Unknown bind error", "", known.UserId);
                          ShowFailure();
                        }
                        AccountBoundStateChanged();
                      });
}

// The account knows the level at the last login. The inventory knows the current one, but has 0 if the server sends no
// progression.
static PlayerInfo CurrentPlayer() {
  PlayerInfo player = Me().PlayerInfo.value_or(PlayerInfo());
  player.Level = std::max(player.Level, The<InventoryFacade>()->PlayerExperience.Level);
  return player;
}

// The buttons stay disabled until the player has chosen.
void Cell::ShowConflict(const ExternalProfileInfo& profile, const LoginData& otherLogin,
                        const PlayerInfo& otherPlayer) {
  AnalyticsManager::Instance().TrackClientSocialError("Account conflict", "", profile.UserId);
  const auto load = [](const LoginData& login, const PlayerInfo& player) { Me().SaveLogin(login, "", player, true); };
  UIManager::Instance().ChangeState(
      ProfileStates::CONFLICT_RESOLUTION_POPUP,
      AccountConflictResolutionMessageData{.ProfileInfo = profile,
                                           .RemoteAccountData = otherLogin,
                                           .RemoteAccountInfo = otherPlayer,
                                           .LocalAccountData = Me().AccountData.value_or(LoginData()),
                                           .LocalAccountInfo = CurrentPlayer(),
                                           .OnCancelAction = Engine::Bind<&Cell::EnableButtons>(this),
                                           .OnRebindAccountAction = Engine::Bind(this, [this] { BindAccount(true); }),
                                           .OnLoadRemoteAccountAction = load});
}

// ---- Accounts with the platform

void PlatformAccountTabCellViewModel::SignIn(const Engine::Callback<void(bool)>& callback) {
  ISocialProfile& profile = Me().SocialProfile();
  if (profile.IsAuthenticated()) return callback(true);
  profile.GenerateNewAccessToken([callback](const std::string& token) { callback(!token.empty()); });
}

void PlatformAccountTabCellViewModel::UpdateAccountBoundState(SharedGuard busy) {
  IsAccountBoundBinding = true;
  SignIn(Engine::Bind(this, [this, busy](bool) {
    UpdateUserExternalAccountProfile(Me().SocialProfile().ProfileInfo());
    HandleSignIn();
  }));
}

void PlatformAccountTabCellViewModel::BindAccount(bool force) {
  SignIn(Engine::Bind(this, [this, force](bool isSignedIn) {
    if (isSignedIn) return BindAccountInternal(force);
    EnableButtons();
    UIManager::Instance().ChangeState(SignInScreen());
  }));
}

void PlatformAccountTabCellViewModel::UnbindAccount() {
  SignIn(Engine::Bind(this, [this](bool isSignedIn) {
    if (!isSignedIn) return EnableButtons();
    DisplayUnbindConfirmationPopup(Me().SocialProfile().ProfileInfo());
  }));
}

// ---- Google Play

void GooglePlayAccountTabCellViewModel::CheckAvailability() {
  IsAvailableBinding = GooglePlayGameServicesNativeHelper::IsPlayServicesAvailable();
}
void GooglePlayAccountTabCellViewModel::SetAccountNotBoundState() {
  PlatformAccountTabCellViewModel::SetAccountNotBoundState();
  UpdateAchievementsButton();
}
void GooglePlayAccountTabCellViewModel::UpdateAchievementsButton() {
  const ISocialProfile& profile = Me().SocialProfile();
  IsAchievementsButtonEnabled =
      IsAvailableBinding && IsAccountBoundBinding && profile.IsAuthenticated() && profile.AchievementsEnabled();
}
void GooglePlayAccountTabCellViewModel::HandleAchievementsButtonPressed() { AchievementFacade::ShowAchievementUI(); }

void GooglePlayAccountTabCellViewModel::BindAccountInternal(bool force) {
  Me().BindGooglePlayGames(force, BindResponse());
}
void GooglePlayAccountTabCellViewModel::OnConfirmUnbindPressed(const ExternalProfileInfo&) {
  Me().UnbindGooglePlayGames(UnbindResponse());
}
const char* GooglePlayAccountTabCellViewModel::SignInScreen() const { return ProfileStates::CONNECT_GOOGLEPLAY; }

// ---- Game Center

void GameCenterAccountTabCellViewModel::BindAccountInternal(bool force) { Me().BindGameCenter(force, BindResponse()); }
void GameCenterAccountTabCellViewModel::OnConfirmUnbindPressed(const ExternalProfileInfo&) {
  Me().UnbindGameCenter(UnbindResponse());
}
const char* GameCenterAccountTabCellViewModel::SignInScreen() const { return ProfileStates::CONNECT_GAMECENTER; }

// ---- Accounts with a login

void LoginAccountTabCellViewModel::UpdateAccountBoundState(SharedGuard busy) {
  IsAccountBoundBinding = true;
  GetCredentials(false, Engine::Bind(this, [this, busy](const std::optional<ExternalProfileInfo>& profile) {
                   UpdateUserExternalAccountProfile(profile.value_or(ExternalProfileInfo()));
                 }));
}

void LoginAccountTabCellViewModel::UnbindAccount() {
  if (!IsSignedIn()) return BindAccount(false);
  GetCredentials(true, Engine::Bind(this, [this](const std::optional<ExternalProfileInfo>& profile) {
                   if (profile) return DisplayUnbindConfirmationPopup(*profile);
                   EnableButtons();
                   ShowFailure();
                 }));
}

void FacebookAccountTabCellViewModel::BindAccount(bool force) { Me().BindFacebook(force, BindResponse()); }
void FacebookAccountTabCellViewModel::OnConfirmUnbindPressed(const ExternalProfileInfo& profile) {
  Me().UnbindFacebook(profile, UnbindResponse());
}
bool FacebookAccountTabCellViewModel::IsSignedIn() const { return Me().IsFacebookSignedIn(); }
void FacebookAccountTabCellViewModel::GetCredentials(bool canShowLogin, AccountSystem::ProfileHandler onComplete) {
  Me().GetFacebookCredentials(canShowLogin, std::move(onComplete));
}

void KestrixIdAccountTabCellViewModel::BindAccount(bool force) { Me().BindKestrixId(force, BindResponse()); }
void KestrixIdAccountTabCellViewModel::OnConfirmUnbindPressed(const ExternalProfileInfo& profile) {
  Me().UnbindKestrixId(profile, UnbindResponse());
}
bool KestrixIdAccountTabCellViewModel::IsSignedIn() const { return Me().IsKestrixIdSignedIn(); }
void KestrixIdAccountTabCellViewModel::GetCredentials(bool canShowLogin, AccountSystem::ProfileHandler onComplete) {
  Me().GetKestrixIdCredentials(canShowLogin, std::move(onComplete));
}

}  // namespace Quib
