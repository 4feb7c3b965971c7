#include "source/Features/Profile/PlayerProfileFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "protocol/account_progress.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/ModelList.h"
#include "source/Game/Catalogue/Models/GIPlayerTitle.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

static const InitializeInventoryFacade::Entry<PlayerProfileFacade> _entry(22);

PlayerProfileFacade::PlayerProfileFacade(Engine::Ref<PlayerProfileService> playerProfileService,
                                         Engine::Ref<FeatureItemService> featureItemService,
                                         Engine::Ref<InventoryFacade> inventoryFacade)
    : _playerProfileService(std::move(playerProfileService)), _inventoryFacade(std::move(inventoryFacade)) {
  if (featureItemService->IsPlayerFeatureAvailable(PlayerFeatureType::Alliance)) return;
  MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind<&PlayerProfileFacade::HandleFeatureUnlocked>(this));
}

// Alliances need the player's profile, so it is requested as soon as the feature is unlocked.
void PlayerProfileFacade::HandleFeatureUnlocked(const FeatureUnlockedMessage& message) {
  if (message.Feature != EPlayerItemType::AllianceUnlocker) return;
  MessageRouter::RemoveListener<FeatureUnlockedMessage>(
      Engine::Bind<&PlayerProfileFacade::HandleFeatureUnlocked>(this));
  GetPlayerProfileData({});
}

// ---- Profiles

std::optional<Quib::PlayerProfileData>& PlayerProfileFacade::PlayerProfileData() const {
  return _playerProfileService->PlayerProfileData;
}
void PlayerProfileFacade::GetPlayerProfileData(Found found, Done failed) const {
  _playerProfileService->GetPlayerProfileData(std::move(found), std::move(failed));
}

void PlayerProfileFacade::GetOtherPlayerProfileData(const std::string& playerId, const Found& found, Done failed) {
  static constexpr double secondsKnown = 60;
  if (const auto cached = _profilesCache.find(playerId); cached != _profilesCache.end()) {
    const double age = (Engine::Time::Utc() - cached->second.Time).Seconds();
    const Quib::PlayerProfileData profile = cached->second.Profile;  // copied, because `found` may clear the cache
    if (age >= 0 && age <= secondsKnown) return found(profile);
  }
  const auto handleProfile = [this, found](const Quib::PlayerProfileData& profile) {
    found(profile);
    _profilesCache[profile.Id] = {Engine::Time::Utc(), profile};
  };
  _playerProfileService->GetOtherPlayerProfileData(playerId, Engine::Bind(this, handleProfile), std::move(failed));
}

std::string PlayerProfileFacade::GetCurrentPlayerId() const { return AccountSystem::Instance().Owner(); }
bool PlayerProfileFacade::IsOwnPlayerId(const std::string& playerId) const {
  return playerId.empty() || playerId == GetCurrentPlayerId();
}

// ---- Titles

static const ModelList::Reader _titles(+[](const Client::TListGameTitleResponse&) {
  MessageRouter::RaiseMessage(TitlesReadyMessage{});
});

static PlayerProfileFacade::Title FindTitle(const std::string& titleId) {
  return The<GameItemFacade>()->GetGameItemById<GIPlayerTitle>(titleId);
}

std::vector<PlayerProfileFacade::Title> PlayerProfileFacade::GetPlayerTitles() const {
  std::vector<Title> titles;
  for (const auto& item : _inventoryFacade->GetItemsByType(EPlayerItemType::PlayerTitle)) {
    if (Title title = FindTitle(item->ItemId)) titles.push_back(std::move(title));
  }
  std::ranges::stable_sort(titles, {}, [](const Title& title) { return title->Priority(); });
  return titles;
}

std::string PlayerProfileFacade::GetTitleById(const std::string& titleId) const {
  const Title title = FindTitle(titleId);
  return title ? title->Title() : "";
}

void PlayerProfileFacade::ChangeTitle(const std::string& titleId, Done changed, Done failed) const {
  _playerProfileService->ChangeTitle(GetCurrentPlayerId(), titleId, std::move(changed), std::move(failed));
}

// ---- Names

void PlayerProfileFacade::GetNameEditConfig(PlayerProfileService::PlayerNameConfigDelegate found, Done failed) const {
  _playerProfileService->GetPlayerNameConfig(std::move(found), std::move(failed));
}
void PlayerProfileFacade::BuyChangePlayerName(const std::string& name,
                                              PlayerProfileService::BuyChangePlayerNameDelegate callback) const {
  _playerProfileService->BuyChangePlayerName(name, std::move(callback));
}

// ---- Whether the player is looking for an alliance

void PlayerProfileFacade::SetLookingForAlliance(bool isLooking, Engine::Callback<void(bool)> set, Done failed) const {
  _playerProfileService->RequestToggleLookingForAlliance(isLooking, std::move(set), std::move(failed));
}
void PlayerProfileFacade::OnJoinOrCreateAllianceCacheUpdate(bool isLooking) {
  if (auto& own = PlayerProfileData()) own->IsLookingForAlliance = isLooking;
}
void PlayerProfileFacade::OnLeaveOrDisbandAllianceCacheUpdate() {
  if (!PlayerProfileData()) return;
  PlayerProfileData()->IsLookingForAlliance = true;
  ProfilesInviteExpires.clear();
}

}  // namespace Quib
