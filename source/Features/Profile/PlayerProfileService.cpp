#include "source/Features/Profile/PlayerProfileService.h"

#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/player.h"
#include "protocol/error_codes.h"
#include "protocol/player_accounts.h"
#include "protocol/player_profiles.h"
#include "protocol/profile_settings.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIPlayerTitle.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<PlayerProfileService> _entry(34);

static constexpr CallRules _callRules{.Group = EServiceErrorGroup::PlayerProfile, .Priority = RequestQueue::High};

static int64_t ServerTime() { return The<GlobalTimeFacade>()->ServerTime(); }

PlayerProfileService::PlayerProfileService(ClientServices& parent) : IClientSubService(parent) {}

void PlayerProfileService::Initialize() {
  _nameConfig.reset();
  Morvent::MessageRouter::AddListener<DataModelUpdated>(
      Engine::Bind<&PlayerProfileService::HandleDataModelUpdated>(this));
  Status = EStatus::Ready;
}

static bool HasAnotherName(const PlayerProfileData& own) {
  return !own.Name.empty() && own.Name != AccountSystem::Instance().Name();
}

// The game may have ended before the response to a change of the name arrived.
static void StoreName(const PlayerProfileData& own) {
  if (!HasAnotherName(own)) return;
  AccountSystem::Instance().UpdatePlayerName(own.Name);
  Morvent::MessageRouter::RaiseMessage(PlayerNameMessage{});
}
void PlayerProfileService::AfterInitialize() { GetPlayerProfileData(&StoreName, {}); }

void PlayerProfileService::Dispose() {
  IClientSubService::Dispose();
  Morvent::MessageRouter::RemoveListener<DataModelUpdated>(
      Engine::Bind<&PlayerProfileService::HandleDataModelUpdated>(this));
}

// ---- Profiles

static PlayerProfileData Describe(const TPlayerProfileResponse& response) {
  // The first response may arrive before the facades exist.
  const Engine::Ref<GameItemService> catalogue = ServiceLookup();
  auto title = catalogue->GetGameItemById<GIPlayerTitle>(response.PlayerProfile->Title);
  return {response.PlayerProfile, title ? title->Title() : ""};
}

void PlayerProfileService::GetPlayerProfileData(ProfileHandler success, Error error) {
  Call<GetMyProfile>({.Priority = RequestQueue::Immediate},
                     Engine::Bind(this,
                                  [this, success, error](const TPlayerProfileResponse& response) {
                                    if (!response.PlayerProfile.IsSet()) return error();
                                    PlayerProfileData = Describe(response);
                                    // The name was changed on another device, so the next change has another price.
                                    if (HasAnotherName(*PlayerProfileData)) _nameConfig.reset();
                                    success(*PlayerProfileData);
                                  }),
                     error);
}

void PlayerProfileService::GetOtherPlayerProfileData(const std::string& id, ProfileHandler success, Error error) {
  TPlayerProfileRequest request;
  request.PlayerIdentifier = id;
  Call<GetPlayerProfile>(request, {.Priority = RequestQueue::Immediate},
                         Engine::Bind(this,
                                      [success, error](const TPlayerProfileResponse& response) {
                                        if (!response.PlayerProfile.IsSet()) return error();
                                        success(Describe(response));
                                      }),
                         error);
}

void PlayerProfileService::RequestToggleLookingForAlliance(bool lookingForAlliance,
                                                           Engine::Callback<void(bool)> onSuccess, Error onError) {
  TToggleLookingForAllianceRequest request;
  request.LookingForAlliance = lookingForAlliance;
  Call<ToggleLookingForAlliance>(
      request, {},
      [onSuccess](const TToggleLookingForAllianceResponse& response) { onSuccess(response.LookingForAlliance); },
      onError);
}

// ---- Titles

void PlayerProfileService::ChangeTitle(const std::string& playerId, const std::string& titleId,
                                       Engine::Callback<void()> success, Error error) {
  auto done = [titleId, success] {
    if (auto& player = AccountSystem::Instance().PlayerInfo) player->TitleId = titleId;
    success();
  };
  // If the response was lost, the server may still have changed the title. The profile shows whether it has.
  const auto compare = [titleId, done, error](const Quib::PlayerProfileData& profile) {
    profile.TitleId == titleId ? done() : error();
  };
  const auto checkProfile = Engine::Bind(this, [this, compare, error] { GetPlayerProfileData(compare, error); });
  if (titleId.empty()) return Call<DisablePlayerTitle>(_callRules, done, checkProfile);
  TChangePlayerActiveTitleRequest request;
  request.PlayerId = playerId;
  request.NewTitle = titleId;
  Call<ChangeActivePlayerTitle>(request, _callRules, done, checkProfile);
}

// ---- Names

void PlayerProfileService::GetPlayerNameConfig(PlayerNameConfigDelegate callback, Error error) {
  if (_nameConfig && !_nameConfig->IsOutdated(ServerTime())) return callback(*_nameConfig);
  constexpr CallRules rules{.Group = EServiceErrorGroup::PlayerProfile};
  Call<GameNameConfig>(
      rules,
      Engine::Bind(this,
                   [this, rules, callback, error](const TGameNameConfig& config) {
                     Call<GetPlayerNameStatus>(
                         rules,
                         Engine::Bind(this,
                                      [this, config, callback](const TGetPlayerNameStatusResponse& status) {
                                        _nameConfig.emplace(config, status, ServerTime());
                                        callback(*_nameConfig);
                                      }),
                         error);
                   }),
      error);
}

void PlayerProfileService::BuyChangePlayerName(const std::string& name, BuyChangePlayerNameDelegate callback) {
  TBuyNameChangeRequest request;
  request.DesiredName = name;
  CallRules rules = _callRules;
  rules.AfterLostResponse = CallRules::ReloadThenFail;
  Call<Client::BuyChangePlayerName>(
      request, rules,
      Engine::Bind(this, [this, name, callback](
                             const TBuyNameChangeResponse& response) { HandleNameBought(name, response, callback); }),
      Engine::Bind(this, [this, name, callback] { HandleNameChangeFailed(name, callback); }));
}

// If the response was lost, the server may still have changed the name. The profile shows whether it has.
void PlayerProfileService::HandleNameChangeFailed(const std::string& name,
                                                  const BuyChangePlayerNameDelegate& callback) {
  _nameConfig.reset();
  const auto reportFailure = [name, callback] { callback(TEChangeNameResult::INTERNAL_ERROR, name); };
  const auto compare = [name, callback, reportFailure](const Quib::PlayerProfileData& profile) {
    if (profile.Name != name) return reportFailure();
    AccountSystem::Instance().UpdatePlayerName(name);
    callback(TEChangeNameResult::SUCCESS, name);
  };
  GetPlayerProfileData(compare, reportFailure);
}

void PlayerProfileService::HandleNameBought(const std::string& name, const TBuyNameChangeResponse& response,
                                            const BuyChangePlayerNameDelegate& callback) {
  const TEChangeNameResult result = response.ChangeNameResult;
  if (result != TEChangeNameResult::SUCCESS) {
    NotifyCriticalError(*ServiceErrorFactory::GetServerServiceError(
        "ChangeNameResult != TEChangeNameResult.SUCCESS", EServiceErrorGroup::PlayerProfile,
        TECustomErrorType::ERROR_PLAYER_CHANGE_NAME, Engine::EnumName(result)));
    _nameConfig.reset();  // the player may have used up the changes, or the gems, on another device
    callback(result, name);
    return _parent.Get<InventoryService>()->UpdatePlayerModels({});
  }
  // Null if a new catalogue has arrived meanwhile.
  if (_nameConfig) _nameConfig->CurrentNameChanges = response.CurrentNameChanges;
  AccountSystem::Instance().UpdatePlayerName(name);
  callback(result, name);
  if (response.CurrentNameChanges == 1) FetchTimeToReset();
}

// The first change of a period sets the time of its end, which only the server knows.
void PlayerProfileService::FetchTimeToReset() {
  Call<GetPlayerNameStatus>({}, Engine::Bind(this, [this](const TGetPlayerNameStatusResponse& status) {
                              if (!_nameConfig) return;
                              _nameConfig->TimeToReset = PlayerNameConfig::NextReset(
                                  status.FirstNameChangeTimestamp, _nameConfig->ResetPeriod, ServerTime());
                            }));
}

}  // namespace Quib
