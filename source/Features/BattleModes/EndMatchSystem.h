#pragma once

#include "framework/Locator/IDisposable.h"
#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

class EndMatchFacade;
class QuibStateManager;
class UiFlowFacade;
struct EndMatchMessage;
struct TownRaidStatusMessage;

// How the last battle ended, and what it brought: shows the end screen, has the battle's mode tell the server, and keeps
// the answer for the screens. What an answer doesn't tell stays as an earlier battle left it.
class EndMatchSystem : public Engine::Object, public Morvent::IDisposable {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  EndMatchSystem(Engine::Ref<EndMatchFacade> endMatchFacade, Engine::Ref<UiFlowFacade> uiFlowFacade,
                 Engine::Ref<QuibStateManager> quibStateManager);
  void Dispose() override;

  // For developers: the server is to find out that no battle has happened as it is told.
  static inline bool ForcesInvalidBattles = false;

  std::shared_ptr<Battle::BattleInstance> LastBattle;  // none: the player has not fought yet
  Drops Rewards;
  bool IsVictory = false, IsSurrender = false;
  int32_t Stars = 0;
  bool WonCrate = false;
  int32_t Trophies = 0;  // of raids, and so is what follows
  bool AtRewardLimit = false;
  int64_t NextRewardReset = 0;  // server time in milliseconds

  bool WaitingFinishedRequest = false;  // until the server has answered. The arena's answer comes by its own event
  Engine::Event<> OnEndMatchRequestResponseReceived;
  void SendEndMatchRequestResponseReceived();
  // Calls once: now, if the answer is in. For end screens, which may come later than that.
  void WhenAnswered(Engine::Callback<void()> answered);

  const std::shared_ptr<IStageInfo>& Stage() const { return _stage; }  // of the battle that is fought, or was last
  void SetCurrentStage(std::shared_ptr<IStageInfo> stage) { _stage = std::move(stage); }

 private:
  void OnEndMatchMessage(const EndMatchMessage& message);
  void RaidAttackResponse(const TownRaidStatusMessage& message);
  void FinishRequest();

  std::shared_ptr<IStageInfo> _stage;
  Engine::Event<> _awaited;  // the answer to this battle
  Engine::Ref<EndMatchFacade> _endMatchFacade;
  Engine::Ref<UiFlowFacade> _uiFlowFacade;
  Engine::Ref<QuibStateManager> _quibStateManager;
};

}  // namespace Quib
