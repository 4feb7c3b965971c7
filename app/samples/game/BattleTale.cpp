#include "app/samples/game/BattleTale.h"

#include <optional>
#include <ostream>

#include "app/samples/game/ModePlayer.h"
#include "app/samples/game/UnseenBattle.h"
#include "engine/Application.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Program/BattleStory.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"

namespace Quib {

using Morvent::MessageRouter;

void TellBattle(Engine::Application& app, const std::string& mode, std::ostream& out) {
  std::optional<Battle::BattleStory> story;
  const auto tell = [&story](Battle::BattleInstance& battle) {
    story.emplace(battle, false);
    MessageRouter::RaiseMessage(OnAutoBattleButtonClick{true});
  };
  UnseenBattle::Begins.Add(tell);
  if (UnseenBattle::IsStageSeen) {
    MessageRouter::AddListener<VadovMaestroInitializationFinishedMessage>(&UnseenBattle::Announce);
  }
  ModePlayer::Begin(mode);
  auto& locator = Glidan::ServiceFactory::Instance();
  const auto end = locator.Resolve<EndMatchSystem>();
  bool isAnswered = false;
  end->OnEndMatchRequestResponseReceived.Add([&isAnswered] { isAnswered = true; });
  app.FramesUntil([&] { return isAnswered; }, 50'000);
  if (!isAnswered) throw Engine::Error("The battle did not come to its end.");

  out << "\n" << story->Text() << "\n" << (end->IsVictory ? "Won" : "Lost") << " with " << end->Stars << " stars.\n";
  for (const auto& reward : end->Rewards) out << "  " << reward->Amount << " " << reward->ItemId << "\n";
  locator.Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
  const auto game = locator.Resolve<QuibStateManager>();
  app.FramesUntil([&] { return bool(game->CurrentState() == GameState::Home); });
}

}  // namespace Quib
