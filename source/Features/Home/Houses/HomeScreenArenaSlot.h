#pragma once

#include "source/Features/Home/Houses/GameItemIconCount.h"
#include "source/Features/Home/Town/BaseHomeScreenUnlockableSlot.h"

namespace Quib {

class ArenaTournamentFacade;
class ArenaTournamentInfo;
enum class ETournamentUpdateType : int32_t;

ENUM(EHomeScreenArenaEventState, NoEvent = 1, HasEvent = 2, SpecialEvent = 3);

// The arena. Its model shows whether there are tournaments, and its sign the price of taking part.
class HomeScreenArenaSlot : public BaseHomeScreenUnlockableSlot {
 public:
  using Tournaments = std::vector<std::shared_ptr<ArenaTournamentInfo>>;

  PropertyBinding<EHomeScreenArenaEventState> PvpEventCategory;
  PropertyBinding<GameItemIconCount::Items> ArenaSubscriptionCosts;

  void OnSceneStart() override;

  static EHomeScreenArenaEventState GetEventState(const Tournaments& tournaments);

 protected:
  EPlayerItemType GetUnlockerType() const override;
  PlayerFeatureType GetFeatureType() const override;
  void OnEnterHomeScreen() override;
  void OnFeatureUnlocked() override { UpdateTournaments(); }
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  void UpdateTournaments();
  void HandleTournament(const std::shared_ptr<ArenaTournamentInfo>&, ETournamentUpdateType) { UpdateTournaments(); }

  Engine::Ref<ArenaTournamentFacade> _arenaFacade;
  DESCRIBED(HomeScreenArenaSlot)
};

}  // namespace Quib
