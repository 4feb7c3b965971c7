#pragma once

#include "app/samples/server/Arena.h"
#include "app/samples/server/Catalogue.h"
#include "protocol/player_characters.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "tests/support/RandomDays.h"

namespace Quib {

// A player who owns all characters, and takes part in the tournament of the island.
struct TournamentPlayer : RandomDays {
  void SetUp() override {
    OwnEverybody();
    RandomDays::SetUp();
  }
  void OwnEverybody() {
    auto world = Server.World();
    std::vector<Client::TPlayerCharacter> characters;
    for (const auto& character : world->Of<Samples::Catalogue>().Models.CharacterListResponse->CharacterList) {
      auto& owned = characters.emplace_back();
      owned.Id = "my_" + character.Id;
      owned.ItemId = character.Id;
      owned.Quantity = 1;
      owned.Level = int16_t(30);
      owned.Quality = int16_t(5);
      owned.Evolution = 3;
    }
    auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    items.PlayerCharacterListResponse->PlayerCharacterList = std::move(characters);
  }

  static Engine::Ref<ArenaTournamentFacade> Arena() { return Locator().Resolve<ArenaTournamentFacade>(); }
  static std::shared_ptr<ArenaTournamentInfo> Island() { return Arena()->GetTournamentById("arena_island"); }
  bool Becomes(ETournamentState phase) {
    return UntilHeard([phase] { return Arena()->GetState(*Island()) == phase; });
  }
  void Pass(int64_t time) {  // and nobody asks the server
    Server.TurnTime(time);
    auto world = Server.World();
    Samples::MoveArena(*world.operator->(), Server.Channel, Server.Time());
  }
  // As the screen of the team does.
  static bool Defend(const std::vector<std::string>& team) {
    Arena()->StartDefendersSetup(Island());
    const auto selection = Locator().Resolve<TeamSelectionFacade>();
    selection->RemoveAllCharacters(true);
    for (size_t slot = 0; slot < team.size(); ++slot) {
      selection->SelectCharacter(int32_t(slot),
                                 Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId(team[slot]));
    }
    const auto context = selection->CurrentContext();
    const bool isDone = context->OnTeamSelectionCompleted(selection->GetPlayerTeam(), *context);
    if (isDone) selection->FinishSetDefendersSelection(true);
    return isDone;
  }
};

}  // namespace Quib
