#pragma once

#include <optional>

#include "framework/Locator/IDisposable.h"
#include "source/Features/BattleModes/BaseRetryBattleStrategy.h"

namespace Quib {

class RetryBattleService;

// Lets the player resume an interrupted battle when the game starts. It waits for the server's response and for the end
// of the loading.
class RetryBattleFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  explicit RetryBattleFacade(Engine::Ref<RetryBattleService> retryBattleService);
  void Dispose() override;

  void FinishPreloadStep(Engine::Callback<void()> initializeHome);  // everything except the home screen is loaded
  bool IsRetryingBattle() const { return _retryBattleStrategy && _retryBattleStrategy->IsRetryingBattle; }

 private:
  void HandleResponse(const RetryBattleData& data);
  void Decide();
  void OfferBattle();
  void OfferHelp();
  void ContinueBattle();
  void GiveUp();
  void StartStrategy(const Client::TBattleParameters& parameters);
  void GoHome();

  Engine::Ref<RetryBattleService> _retryBattleService;
  std::optional<RetryBattleData> _battle;    // no value: the server has not answered yet
  Engine::Callback<void()> _initializeHome;  // none before the end of the loading; called once
  Engine::Owned<BaseRetryBattleStrategy> _retryBattleStrategy;
};

}  // namespace Quib
