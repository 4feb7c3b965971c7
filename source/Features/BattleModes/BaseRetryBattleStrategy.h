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

// Resumes a battle that was interrupted: loads what its mode needs while the interface loads, and begins the battle.
// Each mode that supports this adds itself from its own file:
//   static const BaseRetryBattleStrategy::Entry<RetryBattleArenaStrategy> _retry(Client::TEBattleType::ARENA);
class BaseRetryBattleStrategy : public Engine::Object, public Morvent::IDisposable {
 public:
  using Parameters = Client::TBattleParameters;
  using Maker = Engine::Owned<BaseRetryBattleStrategy> (*)(const Parameters& parameters, const RetryBattleData& data);

  template <class T>  // T's constructor takes the same two arguments
  struct Entry {
    explicit Entry(Client::TEBattleType type) {
      Makers()[type] = [](const Parameters& parameters, const RetryBattleData& data) {
        return Engine::Owned<BaseRetryBattleStrategy>(Engine::MakeOwned<T>(parameters, data));
      };
    }
  };
  static Engine::Owned<BaseRetryBattleStrategy> Make(const Parameters& parameters, const RetryBattleData& data);

  BaseRetryBattleStrategy(const Parameters& parameters, const RetryBattleData& data)
      : BattleParameters(parameters), BattleData(data) {}
  void Initialize();
  void Dispose() override;  // ends the set-up: the battle has begun, or never will

  bool IsRetryingBattle = false;
  const Parameters BattleParameters;
  const RetryBattleData BattleData;

 protected:
  // Starts the mode's steps, numbered from 1. Each ends with a ProcessDataStepFinishedMessage. A step that fails raises
  // an AbortRetryBattleMessage, which leads the player home.
  virtual void ProcessData() = 0;
  void StartStep(uint8_t identifier);
  virtual void StartBattle() = 0;  // called when all steps are done

 private:
  static std::map<Client::TEBattleType, Maker>& Makers();
  void FinishStep(const ProcessDataStepFinishedMessage& message);
  void AbortSetupBattle(const AbortRetryBattleMessage& message);
  Engine::Routine ShowInterface();

  std::set<uint8_t> _runningSteps;
  Engine::RoutineHandle _showing;
};

}  // namespace Quib
