#pragma once

#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

class EndMatchFacade;
class QuibStateManager;
class UiFlowFacade;
struct EndMatchMessage;

// The result and the rewards of the last battle. It shows the end screen, lets the battle's mode report to the server,
// and keeps the response for the screens. Values that a response doesn't contain stay from an earlier battle.
class EndMatchSystem : public Engine::Object {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  EndMatchSystem(Engine::Ref<EndMatchFacade> endMatchFacade, Engine::Ref<UiFlowFacade> uiFlowFacade,
                 Engine::Ref<QuibStateManager> quibStateManager);

  // For developers: spoils the result of each battle, to test that the server refuses it.
  static inline bool ForcesInvalidBattles = false;

  std::shared_ptr<Battle::BattleInstance> LastBattle;  // null: the player has not fought yet
  Drops Rewards;
  bool IsVictory = false, IsSurrender = false;
  int32_t Stars = 0;
  bool WonCrate = false;
  int32_t Speed = 1;  // how many times the normal speed the battle had when it ended

  // A mode with trophies sets these before it passes on the rewards.
  int32_t Trophies = 0;
  bool AtRewardLimit = false;
  int64_t NextRewardReset = 0;  // server time in milliseconds

  bool WaitingFinishedRequest = false;  // until the server has answered
  Engine::Event<> OnEndMatchRequestResponseReceived;
  void SendEndMatchRequestResponseReceived();
  void AbandonRequest();  // there will be no response, and nothing to show: leads home
  // Calls `callback` when the server has responded; at once if it already has, because end screens may open later.
  void CallAfterResponse(Engine::Callback<void()> callback);

  const std::shared_ptr<IStageInfo>& Stage() const { return _stage; }  // of the running or the last battle
  void SetCurrentStage(std::shared_ptr<IStageInfo> stage) { _stage = std::move(stage); }

 private:
  void OnEndMatchMessage(const EndMatchMessage& message);
  void ApplyRewards(const Drops& rewards);

  std::shared_ptr<IStageInfo> _stage;
  Engine::Event<> _afterResponse;  // the callbacks that wait for the response to this battle
  Engine::Ref<EndMatchFacade> _endMatchFacade;
  Engine::Ref<UiFlowFacade> _uiFlowFacade;
  Engine::Ref<QuibStateManager> _quibStateManager;
};

}  // namespace Quib
