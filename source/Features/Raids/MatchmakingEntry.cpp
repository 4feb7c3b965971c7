#include "source/Features/Raids/MatchmakingEntry.h"

#include <cmath>

#include "framework/UI/UIManager.h"
#include "protocol/matchmaking.h"
#include "protocol/raid_operations.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Features/BattleModes/TotemInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Raids/RaidsStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static constexpr int32_t _errorCost = 999'999'999;  // more than anybody has

static MatchmakingEntry::Strengths TeamOf(const std::vector<Client::TBattleCharacter>& fighters) {
  return ClientBattleUtils::FromBattleCharacters(*The<GameItemFacade>(), fighters);
}

MatchmakingEntry::MatchmakingEntry(const Client::TMatchmakingEntry& record)
    : PlayerId(record.TargetId),
      Name(record.Name),
      TitleId(record.ActiveTitle),
      Level(record.Level),
      IsBot(record.Bot),
      MatchMakingId(record.MatchmakingId),
      TargetRegionId(record.TargetRegion),
      Trophies(record.Trophies),
      MaxTrophiesRewarded(record.MaxTrophiesAwarded),
      HasMinimunRequirements(true),
      DefendersList(TeamOf(record.BattleDefenders)) {
  SetCrate(record.CrateIdentifier, record.ReadyAtMillis);
}

MatchmakingEntry::MatchmakingEntry(const Client::TRevengeInfoResponse& record, const PlayerItemCrate& crate)
    : Name(record.Name),
      Level(record.Level),
      MatchMakingId(record.PlayerId),
      SharedCrateId(crate.PlayerItemId),
      TargetRegionId(record.Region),
      DefendersList(TeamOf(record.BattleDefenders)) {
  SetCrate(crate.ItemId, crate.ReadyAtMillis);
}

// The price covers one opening time of the crate. Longer remaining times cost a multiple of it, rounded up. If the
// crate's clock hasn't started, one opening time remains.
void MatchmakingEntry::SetCrate(const std::string& crateId, int64_t readyAt) {
  Crate = The<GameItemFacade>()->GetGameItemById<GICrate>(crateId);
  if (!Crate) return;
  const int64_t whole = Crate->TimeToOpenMillis();
  const int64_t left = readyAt < 1 ? whole : readyAt - The<GlobalTimeFacade>()->ServerTime();
  TimeToOpen = int32_t(std::ceil(float(left) / 1000));
  if (whole < 1) return;
  const auto times = int64_t(std::ceil(float(left) / float(whole)));
  if (times < 1) return;  // the crate can already be opened
  const int64_t price = The<CrateFacade>()->GetCrateCostToOpen(crateId);
  CrateOpenCost = int32_t(std::min<int64_t>(times * price, _errorCost));
}

// ---- The stage of a battle

bool MatchmakingEntry::HasTotem() const { return Crate && Crate->HasTotem(); }
std::shared_ptr<TotemInfo> MatchmakingEntry::GetTotem() const {
  return Crate ? InjectedSkillsTotemInfo::Of(Crate->Totem()) : nullptr;
}

std::vector<std::string> MatchmakingEntry::GetAttackerInjectedSkills() const {
  return HasTotem() ? InjectedSkillsTotemInfo::Of(Crate->Totem())->AttackerInjectedSkills : std::vector<std::string>();
}

void MatchmakingEntry::HandleStageTotemClicked() {
  if (!SpamBlocker::IsSpamFree() || !HasTotem()) return;
  SpamBlocker::BlockSpam();
  Morvent::UIManager::Instance().ChangeState(RaidsStates::BRAWL_RESTRICTIONS_BATTLE_POPUP, GetTotem());
}

std::string MatchmakingEntry::GetEndMatchUIState() const { return RaidsStates::END_MATCH_COMPETITIVE; }
std::string MatchmakingEntry::GetStageId() const {
  return MatchMakingId.empty() ? "unknown-matchmaking-battle" : MatchMakingId;
}

}  // namespace Quib
