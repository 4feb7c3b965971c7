#pragma once

#include <optional>

#include "framework/Locator/IDisposable.h"
#include "source/Features/BattleModes/BaseRetryBattleStrategy.h"

namespace Quib {

class RetryBattleService;

// When the game starts, offers the player to resume an interrupted battle. It waits for the server's answer and for the
// end of the loading.
class RetryBattleFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  explicit RetryBattleFacade(Engine::Ref<RetryBattleService> retryBattleService);
  void Dispose() override;

  void FinishPreloadStep(Engine::Callback<void()> initializeHome);  // all is loaded but the home screen
  bool IsRetryingBattle() const { return _retryBattleStrategy && _retryBattleStrategy->IsRetryingBattle; }

 private:
  void TakeAnswer(const RetryBattleData& data);
  void Decide();
  void OfferBattle();
  void OfferHelp();
  void GoOn();
  void GiveUp();
  void StartStrategy(const Client::TBattleParameters& parameters);
  void GoHome();

  Engine::Ref<RetryBattleService> _retryBattleService;
  std::optional<RetryBattleData> _battle;    // no value: the server has not answered yet
  Engine::Callback<void()> _initializeHome;  // none before the end of the loading; called once
  Engine::Owned<BaseRetryBattleStrategy> _retryBattleStrategy;
};

}  // namespace Quib
