#pragma once

#include <map>

#include "engine/core/DateTime.h"
#include "source/Features/Profile/PlayerProfileService.h"

namespace Quib {

class FeatureItemService;
class GIPlayerTitle;
class InventoryFacade;
struct FeatureUnlockedMessage;

// The profiles of players, for screens: the player's own, and those of others, which are kept for a minute.
class PlayerProfileFacade : public Engine::Object {
 public:
  using Found = PlayerProfileService::ProfileHandler;
  using Done = Engine::Callback<void()>;
  using Title = std::shared_ptr<GIPlayerTitle>;

  PlayerProfileFacade(Engine::Ref<PlayerProfileService> playerProfileService,
                      Engine::Ref<FeatureItemService> featureItemService, Engine::Ref<InventoryFacade> inventoryFacade);

  std::map<std::string, int64_t> ProfilesInviteExpires;  // when invitations into the alliance expire, by player

  // ---- Profiles

  std::optional<Quib::PlayerProfileData>& PlayerProfileData() const;  // the player's own; none: not yet known
  void GetPlayerProfileData(Found found, Done failed = {}) const;
  void GetOtherPlayerProfileData(const std::string& playerId, const Found& found, Done failed = {});
  void ClearCache() { _profilesCache.clear(); }
  bool IsOwnPlayerId(const std::string& playerId) const;  // true also for ""
  std::string GetCurrentPlayerId() const;

  // ---- Titles

  std::vector<Title> GetPlayerTitles() const;  // the player's titles, by priority
  bool HaveTitles() const { return !GetPlayerTitles().empty(); }
  std::string GetTitleById(const std::string& titleId) const;  // "": there is no such title
  // "": no title, so that the usual text is shown.
  void ChangeTitle(const std::string& titleId, Done changed, Done failed) const;

  // ---- Names

  void GetNameEditConfig(PlayerProfileService::PlayerNameConfigDelegate found, Done failed) const;
  void BuyChangePlayerName(const std::string& name, PlayerProfileService::BuyChangePlayerNameDelegate callback) const;

  // ---- Whether the player is looking for an alliance

  void SetLookingForAlliance(bool isLooking, Engine::Callback<void(bool isLooking)> set, Done failed) const;
  void OnJoinOrCreateAllianceCacheUpdate(bool isLooking);
  void OnLeaveOrDisbandAllianceCacheUpdate();

 private:
  struct CachedProfile {
    Engine::DateTime Time;  // when it was read, by the device's clock
    Quib::PlayerProfileData Profile;
  };
  void HandleFeatureUnlocked(const FeatureUnlockedMessage& message);

  Engine::Ref<PlayerProfileService> _playerProfileService;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  std::map<std::string, CachedProfile> _profilesCache;  // by player
};

}  // namespace Quib
