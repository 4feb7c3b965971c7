#include "app/samples/game/UnseenBattle.h"

#include "engine/assets/Bundle.h"
#include "engine/core/Frame.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleUtils.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"

namespace Quib {

DESCRIBE(UnseenBattle, Engine::Component);

using Morvent::MessageRouter;
using namespace Battle;

// ---- The scene. A scene in an open bundle replaces the one that ships with the game

static void ReplaceStage(const Engine::ApplicationSettings& settings) {
  if (UnseenBattle::IsStageSeen || !settings.IsHeadless) return;
  const std::string folder = Engine::Device().CacheFolder + "/unseen_battle";
  const std::string scene = folder + "/new_scene_vadov_live.scene";
  Engine::Files::Write(scene, R"({ "type": "Scene", "objects": [
    { "name": "Battle", "VadovMaestroInitialization": {}, "UnseenBattle": {} } ] })");
  // Packed without the folder, whose name may be too long for a bundle.
  Engine::Files::Write(folder + "/bundle", Engine::Bundle::Packed({scene}, folder));
  Engine::Bundle::Open(folder + "/bundle");
}
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, &ReplaceStage, [] {});

// ---- The player

void UnseenBattle::HandleCreation() {
  MessageRouter::AddListener<SceneFinishedLoadMessage>(
      Engine::Bind(this, [this](const SceneFinishedLoadMessage&) { _isOnStage = true; }));
  MessageRouter::AddListener<VadovMaestroInitializationFinishedMessage>(
      [](const VadovMaestroInitializationFinishedMessage& message) { Announce(message); });
}

static Engine::Routine RaiseBegins(std::shared_ptr<BattleInstance> battle) {
  co_await Engine::Until([facade = The<BattleFacade>()] { return facade->ReadyForBattleStart; });
  UnseenBattle::Begins.Raise(*battle);
}

// The director waits for the same condition but starts later, so listeners get the battle's first event.
void UnseenBattle::Announce(const VadovMaestroInitializationFinishedMessage& message) {
  Morvent::EventProxy::StartCoroutine(RaiseBegins(message.VadovMaestro->BattleInstance));
}

void UnseenBattle::WaitForInput(const WaitForInputVadovFlowEvent& inputRequest) {
  if (_isOnStage) return HandleInputRequest(inputRequest);
  StartRoutine(DecideOnStage(&inputRequest));  // otherwise the match would end behind the loading screen
}

Engine::Routine UnseenBattle::DecideOnStage(const WaitForInputVadovFlowEvent* inputRequest) {
  co_await Engine::Until([this] { return _isOnStage; });
  HandleInputRequest(*inputRequest);
}

void UnseenBattle::HandleInputRequest(const WaitForInputVadovFlowEvent& inputRequest) {
  const std::optional<Decision> decision =
      Decide ? Decide(inputRequest) : BattleUtils::DecideAutomatically(inputRequest);
  if (decision) {
    OnInput.Raise(*decision->Target, decision->SkillId);
  } else {
    The<NewVadovFacade>()->VadovMaestro->SurrenderBattle();
  }
}

}  // namespace Quib
