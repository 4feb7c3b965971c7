#pragma once

#include <optional>

#include "framework/Locator/IDisposable.h"
#include "source/Features/BattleModes/BaseRetryBattleStrategy.h"

namespace Quib {

class RetryBattleService;

// Offers the player, when the game starts, to go on with a battle that was broken off. It waits for the server's answer
// and for the start, whichever comes later.
class RetryBattleFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  explicit RetryBattleFacade(Engine::Ref<RetryBattleService> retryBattleService);
  void Dispose() override;

  void FinishPreloadStep(Engine::Callback<void()> initializeHome);  // the start is over but for the home screen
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
  std::optional<RetryBattleData> _battle;  // none: the server has not answered yet
  bool _isPreloadFinished = false;
  Engine::Callback<void()> _initializeHome;  // once
  Engine::Owned<BaseRetryBattleStrategy> _retryBattleStrategy;
};

}  // namespace Quib
