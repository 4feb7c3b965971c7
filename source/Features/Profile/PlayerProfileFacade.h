#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

class GIPlayerTitle;
class MatchmakingEntry;
struct PlayerProfileData;
class PlayerNameConfig;

// The profiles of players: his own, and those of others.
class PlayerProfileFacade : public Engine::Object {
 public:
  using Profile = std::shared_ptr<Quib::PlayerProfileData>;
  using Found = Engine::Callback<void(const Profile&)>;
  using Done = Engine::Callback<void()>;

  std::map<std::string, int64_t> ProfilesInviteExpires;  // when invitations into the alliance do, by player

  Profile PlayerProfileData() const {  // null: not yet known
    Engine::NotBuilt("PlayerProfileFacade::PlayerProfileData");
  }
  void GetPlayerProfileData(Found /*found*/, Done /*failed*/ = {}) {
    Engine::NotBuilt("PlayerProfileFacade::GetPlayerProfileData");
  }
  void GetOtherPlayerProfileData(const std::string& /*playerId*/, Found /*found*/, Done /*failed*/ = {}) {
    Engine::NotBuilt("PlayerProfileFacade::GetOtherPlayerProfileData");
  }
  void GetBotProfile(const MatchmakingEntry& /*team*/, Found /*found*/) {
    Engine::NotBuilt("PlayerProfileFacade::GetBotProfile");
  }
  void ClearCache() { Engine::NotBuilt("PlayerProfileFacade::ClearCache"); }
  bool IsOwnPlayerId(const std::string& /*playerId*/) const {  // "" is
    Engine::NotBuilt("PlayerProfileFacade::IsOwnPlayerId");
  }
  std::string GetCurrentPlayerId() const { Engine::NotBuilt("PlayerProfileFacade::GetCurrentPlayerId"); }

  std::vector<std::shared_ptr<GIPlayerTitle>> GetPlayerTitles() const {
    Engine::NotBuilt("PlayerProfileFacade::GetPlayerTitles");
  }
  bool HaveTitles() const { Engine::NotBuilt("PlayerProfileFacade::HaveTitles"); }
  std::string GetTitleById(const std::string& /*titleId*/) const {
    Engine::NotBuilt("PlayerProfileFacade::GetTitleById");
  }
  void ChangeTitle(const std::string& /*titleId*/, Done /*changed*/, Done /*failed*/) {  // "": the usual one
    Engine::NotBuilt("PlayerProfileFacade::ChangeTitle");
  }

  void GetNameEditConfig(Engine::Callback<void(const PlayerNameConfig&)> /*found*/, Done /*failed*/) {
    Engine::NotBuilt("PlayerProfileFacade::GetNameEditConfig");
  }
  void BuyChangePlayerName(const std::string& /*name*/, Engine::Callback<void(bool isChanged)> /*answered*/) {
    Engine::NotBuilt("PlayerProfileFacade::BuyChangePlayerName");
  }

  void SetLookingForAlliance(bool /*isLooking*/, Engine::Callback<void(bool)> /*set*/, Done /*failed*/) {
    Engine::NotBuilt("PlayerProfileFacade::SetLookingForAlliance");
  }
  void OnJoinOrCreateAllianceCacheUpdate(bool /*isLooking*/) {
    Engine::NotBuilt("PlayerProfileFacade::OnJoinOrCreateAllianceCacheUpdate");
  }
  void OnLeaveOrDisbandAllianceCacheUpdate() {
    Engine::NotBuilt("PlayerProfileFacade::OnLeaveOrDisbandAllianceCacheUpdate");
  }

 protected:
  PlayerProfileFacade() = default;
};

}  // namespace Quib
