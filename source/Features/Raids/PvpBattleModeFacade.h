#pragma once

#include "engine/core/Callback.h"

namespace Quib {

class BankFacade;
class CrateDataInfo;
class LocalizationService;
class MatchMakingFacade;
class MatchmakingEntry;
class MatchmakingServiceOnline;
class PlayerItemCrate;
class Team;
class TeamSelectionFacade;
struct TeamSelectionContext;

// Opens the team selection for raids, for revenges, and for the defence of the player's own crates.
class PvpBattleModeFacade : public Engine::Object {
 public:
  using Target = std::shared_ptr<MatchmakingEntry>;
  using Done = Engine::Callback<void()>;

  PvpBattleModeFacade(Engine::Ref<MatchmakingServiceOnline> matchmakingService,
                      Engine::Ref<LocalizationService> localizationService, Engine::Ref<BankFacade> bankFacade,
                      Engine::Ref<TeamSelectionFacade> teamSelectionFacade,
                      Engine::Ref<MatchMakingFacade> matchmakingFacade);

  void StartDefendersSetup(const std::shared_ptr<CrateDataInfo>& crate);  // in the selected bank
  void StartRaidMatchSetup(const Target& entry) { StartMatchSetup(entry, false); }
  void StartRevengeMatchSetup(const Target& entry) { StartMatchSetup(entry, true); }
  // Requests who has taken the crate. If that fails, the player has seen an error.
  void GetRevengeInfo(const std::shared_ptr<PlayerItemCrate>& crate, Engine::Callback<void(const Target&)> onSuccess,
                      Done onFailed);

 private:
  void StartMatchSetup(const Target& entry, bool isRevenge);
  std::string GetOpponentId(const MatchmakingEntry& entry, bool isRevenge) const;

  Engine::Ref<MatchmakingServiceOnline> _matchmakingService;
  Engine::Ref<LocalizationService> _localizationService;
  Engine::Ref<BankFacade> _bankFacade;
  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
  Engine::Ref<MatchMakingFacade> _matchmakingFacade;
};

}  // namespace Quib
