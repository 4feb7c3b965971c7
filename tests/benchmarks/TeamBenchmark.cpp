// Selecting a team among 400 characters under three rules. Each step lists them, checks whether each one can join, and
// sorts them. Goal: less than 4 ms.
#include <benchmark/benchmark.h>

#include "framework/Sound/DoctorAudio.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "tests/support/Crowd.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

void TeamSelection(benchmark::State& state) {
  Samples::SampleServer server;
  TestFolder folder;
  std::mt19937 random(400);
  Crowd{random}.Gather(server, 800);  // the player owns half of them
  PlayedGame game;
  game.Start(folder.Path, server.Address());
  Morvent::DoctorAudio::LogFailures = false;  // taps follow each other faster than their sounds end
  game.GoHome();

  auto context = std::make_shared<SetAttackerTeamSelectionContext>();
  context->Restrictions = std::make_shared<StageRestrictions>();
  for (int32_t level = 1; level <= 3; ++level) {
    GISlotRule& rule = context->Restrictions->SlotRules.emplace_back();
    rule.AffectedSlots = 1;
    rule.MinLevel = level;
  }
  auto teams = PlayedGame::Locator().Resolve<TeamSelectionFacade>();
  teams->SetupContext(context);
  for (int32_t slot = 0; slot < 3; ++slot) {
    for (const auto& character : teams->CurrentStrategy().RestrictedCharacters()) {
      if (teams->SelectCharacter(slot, character) && teams->GetPlayerTeam()->GetCharacterAtSlot(slot)) break;
    }
  }
  size_t listed = 0;
  for (auto _ : state) {
    teams->CurrentStrategy().Refresh();
    auto characters = teams->CurrentStrategy().GetSelectableCharacterAttributes();
    teams->Sort(characters);
    listed = characters.size();
  }
  state.counters["characters"] = double(listed);
  game.App.reset();
}
BENCHMARK(TeamSelection)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Quib
