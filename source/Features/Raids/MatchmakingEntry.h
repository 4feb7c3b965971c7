#pragma once

#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

namespace Client {
struct TBattleCharacter;
struct TMatchmakingEntry;
struct TRevengeInfoResponse;
}  // namespace Client
class GICharacterAttributeData;
class GICrate;
class PlayerItemCrate;

// A player with a crate to fight for, found by a search; or for a revenge the player who has taken a crate. "" and 0:
// unknown.
class MatchmakingEntry : public Engine::Object, public IStageInfo {
 public:
  using Strengths = std::vector<std::shared_ptr<GICharacterAttributeData>>;

  std::string PlayerId, Name, TitleId;  // for a revenge PlayerId is empty: MatchMakingId holds it
  int32_t Level = 0;
  bool IsBot = false;
  std::string MatchMakingId;
  std::string SharedCrateId;       // only for a revenge: the player's own item
  std::shared_ptr<GICrate> Crate;  // none: unknown
  int32_t TimeToOpen = 0;          // seconds that are left
  int32_t CrateOpenCost = 0;       // in gems, at present
  std::string TargetRegionId;      // where the opponent keeps the crate
  int32_t Trophies = 0, MaxTrophiesRewarded = 0;
  bool HasMinimunRequirements = false;  // the player has the characters that the crate's rules demand
  Strengths DefendersList;

  explicit MatchmakingEntry(const Client::TMatchmakingEntry& record);
  MatchmakingEntry(const Client::TRevengeInfoResponse& record, const PlayerItemCrate& crate);

  bool HasTotem() const override;
  std::shared_ptr<TotemInfo> GetTotem() const override;
  void HandleStageTotemClicked() override;
  std::string GetEndMatchUIState() const override;
  std::string GetRegionId() const override { return TargetRegionId; }
  std::vector<std::string> GetAttackerInjectedSkills() const override;
  bool IsAgainstPlayer() const override { return true; }
  bool UpdatesTrophies() const override { return true; }
  std::shared_ptr<GICrate> GetCrate() const override { return Crate; }
  std::string GetStageId() const override;

 private:
  void SetCrate(const std::string& crateId, int64_t readyAt);
};

}  // namespace Quib
