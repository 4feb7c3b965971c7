#pragma once

#include <map>
#include <set>

#include "engine/core/Routine.h"
#include "framework/Locator/IDisposable.h"
#include "protocol/battle_parameters.h"
#include "source/Features/BattleModes/RetryBattleData.h"

namespace Quib {

struct AbortRetryBattleMessage;
struct ProcessDataStepFinishedMessage;

// Goes on with a battle that was broken off: fetches what its mode needs while the interface loads, and begins it. Each
// mode that can do so adds itself from its own file:
//   static const BaseRetryBattleStrategy::Entry<RetryBattleArenaStrategy> _retry(EBattleType::Arena);
class BaseRetryBattleStrategy : public Engine::Object, public Morvent::IDisposable {
 public:
  using Parameters = Client::TBattleParameters;
  using Maker = Engine::Owned<BaseRetryBattleStrategy> (*)(const Parameters& parameters, const RetryBattleData& data);

  template <class T>  // made of these two
  struct Entry {
    explicit Entry(EBattleType type) {
      Makers()[type] = [](const Parameters& parameters, const RetryBattleData& data) {
        return Engine::Owned<BaseRetryBattleStrategy>(Engine::MakeOwned<T>(parameters, data));
      };
    }
  };
  static Engine::Owned<BaseRetryBattleStrategy> Make(const Parameters& parameters, const RetryBattleData& data);

  BaseRetryBattleStrategy(const Parameters& parameters, const RetryBattleData& data)
      : BattleParameters(parameters), BattleData(data) {}
  void Initialize();
  void Dispose() override;  // the strategy has begun the battle, or never will

  bool IsRetryingBattle = false;
  const Parameters BattleParameters;
  const RetryBattleData BattleData;

 protected:
  // Starts the mode's steps, whose numbers begin at 1. Each ends with a ProcessDataStepFinishedMessage; one that fails
  // raises an AbortRetryBattleMessage, and the player comes home.
  virtual void ProcessData() = 0;
  void StartStep(uint8_t identifier) { _stepController.insert(identifier); }
  virtual void StartBattle() = 0;  // all that the battle needs is there

 private:
  static std::map<EBattleType, Maker>& Makers();
  void FinishStep(const ProcessDataStepFinishedMessage& message);
  void AbortSetupBattle(const AbortRetryBattleMessage& message);
  void PreloadHomeScreenAssetsOnce(const std::string& previous, const std::string& next, int32_t layer,
                                   const Engine::Any& context);
  Engine::Routine ShowInterface();

  std::set<uint8_t> _stepController;  // under way
  Engine::RoutineHandle _showing;
};

}  // namespace Quib
