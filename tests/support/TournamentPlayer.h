#pragma once

#include "app/samples/server/Arena.h"
#include "app/samples/server/Catalogue.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "tests/support/EachCharacter.h"
#include "tests/support/RandomDays.h"

namespace Quib {

// A player who owns all characters and takes part in the island's tournament.
struct TournamentPlayer : RandomDays {
  void SetUp() override {
    OwnEachCharacter(Server, [](Client::TPlayerCharacter& character) {
      character.Level = int16_t(30);
      character.Quality = int16_t(5);
      character.Evolution = 3;
    });
    RandomDays::SetUp();
  }

  static Engine::Ref<ArenaTournamentFacade> Arena() { return Locator().Resolve<ArenaTournamentFacade>(); }
  static std::shared_ptr<ArenaTournamentInfo> Island() { return Arena()->GetTournamentById("arena_island"); }
  bool WaitForState(ETournamentState phase) {
    return WaitInRealTime([phase] { return Arena()->GetState(*Island()) == phase; });
  }
  void Pass(int64_t time) {  // without any request to the server
    Server.AdvanceTime(time);
    auto world = Server.World();
    Samples::MoveArena(*world.operator->(), Server.Channel, Server.Time());
  }
  // Does what the team's screen does: the first characters who may defend there take the places.
  static bool Defend(const std::vector<std::string>& team,
                     const std::shared_ptr<ArenaTournamentInfo>& tournament = Island()) {
    Arena()->StartDefendersSetup(tournament);
    const auto selection = Locator().Resolve<TeamSelectionFacade>();
    selection->RemoveAllCharacters(true);
    for (const std::string& id : team) {
      selection->SelectCharacter(selection->GetPlayerTeam()->GetNumberOfCharacters(),
                                 Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId(id));
    }
    const auto context = selection->CurrentContext();
    const bool isDone = context->OnTeamSelectionCompleted(selection->GetPlayerTeam(), *context);
    if (isDone) selection->FinishSetDefendersSelection(true);
    return isDone;
  }
};

}  // namespace Quib
