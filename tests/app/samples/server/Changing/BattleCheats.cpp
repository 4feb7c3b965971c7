#include "tests/app/samples/server/Changing/BattleCheats.h"

#include "app/samples/server/WarWalk.h"
#include "sdk/qa/PandrelCheatCommandInterop.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/BattleModes/ModeTable.h"

namespace Quib {

using Words = std::vector<std::string>;

[[maybe_unused]] static const bool _isSeen = UnseenBattle::IsStageSeen = true;

template <class F>
static void Await(F holds, int32_t frames) {
  Engine::Application::Running().FramesUntil(holds, frames);
}

static void GoToTeam(PlayedModes* game, const Words& words) {
  const auto mode = std::ranges::find(FoughtModes, words.at(0), &PlayedMode::Name);
  if (game) mode->Prepare(*game);
  ModePlayer::Stage = mode->Stage;
  ModePlayer::Team = {words.begin() + 1, words.end()};
  ModePlayer::Begin(mode->Name);
  Await([] { return PlayedGame::Shows("SET_ATTACKERS"); }, 4000);
  if (The<TeamSelectionFacade>()->GetPlayerTeam()->GetNumberOfCharacters() == 0) ModePlayer::ChooseTeam();
  ModePlayer::GiveUp();  // the player begins the battle
  Hands::Wait(1);
}

static void Win() {
  Await([] { return Hands::CanTap("Auto") || PlayedGame::IsHome(); }, 1000);  // until the stage is loaded
  if (Hands::CanTap("Auto")) Hands::Tap("Auto");
  Await([] { return PlayedModes::State() != GameState::Pranking || UIManagerUtils::IsAtUIState("END_MATCH_*"); },
        20'000);
}

static void PrepareForWar(PlayedModes& game) {
  GoToWar(game);
  const auto world = game.Server.World();
  auto& war = world->Of<Samples::War>();
  const auto next = [&] { Samples::BeginNextWarPhase(*world, game.Server.Channel, game.Server.Time()); };
  const auto alliances = war.Alliances;
  while (war.Phase != EAllianceWarsPhase::Enlistment) next();
  war.Alliances = alliances;
  next();
}

void HandleBattleCheats(PlayedModes* game) {
  using Kestrix::Pandrel::CustomCommandRegistry;
  CustomCommandRegistry::RegisterCommand("team", [game](const Words& words) { GoToTeam(game, words); });
  CustomCommandRegistry::RegisterCommand("win", [](const Words&) { Win(); });
  CustomCommandRegistry::RegisterCommand("preparation", [game](const Words&) {
    if (game) PrepareForWar(*game);
  });
  CustomCommandRegistry::RegisterCommand("place", [](const Words& words) { Samples::TapWarNode(words.at(0)); });
}

}  // namespace Quib
