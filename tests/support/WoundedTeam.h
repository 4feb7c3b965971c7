#pragma once

#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/PlayedModes.h"

namespace Quib {

// A player of the tower who has lost a battle there. Wounds stay, so the next team is chosen among wounded characters.
struct WoundedTeam : PlayedModes {
  void ChooseAfterADefeatInTheTower() {
    ModePlayer::Team = {"wall"};
    ASSERT_TRUE(Fight("tower"));
    ASSERT_FALSE(End()->IsVictory);
    ASSERT_TRUE(Leave());
    const auto towers = The<EnduranceTowerFacade>();
    towers->SetCurrentEnduranceTowerEventInfo(towers->GetMainEnduranceTowerEvent());
    bool isKnown = false;
    towers->GetNewestState("climb_1", [&](const auto&) { isKnown = true; });
    ASSERT_TRUE(App->FramesUntil([&] { return isKnown; }));
    The<EnduranceTowerBattleModeFacade>()->SelectEnduranceTowerStage(
        towers->GetMainEnduranceTowerEvent()->EnduranceTower->Floors.at(0)->Stages.at(0));
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
  }
};

}  // namespace Quib
