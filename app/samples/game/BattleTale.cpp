#include "app/samples/game/BattleTale.h"

#include <optional>
#include <ostream>

#include "app/samples/game/Hands.h"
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
#include "source/Game/Screens/SkipPopup.h"

namespace Quib {

using Morvent::MessageRouter;

void DescribeFight(Engine::Application& app, const std::function<void()>& begin, std::ostream& out) {
  std::optional<Battle::BattleStory> story;
  const Engine::Callback<void(Battle::BattleInstance&)> describe = [&story](Battle::BattleInstance& battle) {
    story.emplace(battle, false);
    MessageRouter::RaiseMessage(OnAutoBattleButtonClick{true});
  };
  UnseenBattle::Begins.Add(describe);
  if (UnseenBattle::IsStageSeen) {
    MessageRouter::AddListener<VadovMaestroInitializationFinishedMessage>(&UnseenBattle::Announce);
  }
  begin();
  const auto end = Glidan::ServiceFactory::Instance().Resolve<EndMatchSystem>();
  bool hasResponse = false;
  const Engine::Callback<void()> noteResponse = [&hasResponse] { hasResponse = true; };
  end->OnEndMatchRequestResponseReceived.Add(noteResponse);
  app.FramesUntil([&] { return hasResponse; }, 50'000);
  end->OnEndMatchRequestResponseReceived.Remove(noteResponse);
  UnseenBattle::Begins.Remove(describe);
  if (!hasResponse) throw Engine::Error("The battle hasn't ended. The screen shows: " + Hands::Texts());

  out << "\n" << story->Text() << "\n" << (end->IsVictory ? "Won" : "Lost") << " with " << end->Stars << " stars.\n";
  for (const auto& reward : end->Rewards) out << "  " << reward->Amount << " " << reward->ItemId << "\n";
}

// Waits until no more popups appear at home. Otherwise they would also cover the mode's screens and block them.
static void AwaitRestAtHome(Engine::Application& app) {
  static constexpr int32_t second = 50;  // frames
  app.FramesUntil([restful = 0]() mutable {
    restful = Hands::CanSee("HOME") ? restful + 1 : 0;
    return restful > second;
  });
}

void DescribeBattle(Engine::Application& app, const std::string& mode, std::ostream& out) {
  AwaitRestAtHome(app);
  SkipPopup::SkipPopups = false;  // from here on the popups are answered, not skipped
  DescribeFight(app, [&mode] { ModePlayer::Begin(mode); }, out);
  auto& locator = Glidan::ServiceFactory::Instance();
  locator.Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
  const auto game = locator.Resolve<QuibStateManager>();
  app.FramesUntil([&] { return bool(game->CurrentState() == GameState::Home); });
}

}  // namespace Quib
