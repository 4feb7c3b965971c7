#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Object.h"
#include "source/Battle/BattleInstanceData.h"
#include "source/Battle/Flow/FlowEvents.h"
#include "source/Battle/Model/CharacterList.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

class BattleLogger;
class VadovFlow;
class VadovValidator;

ENUM(EBattleState, Idle, InProgress, WaitingForInput, Ended)

// The listeners of one battle, which are called on the battle's thread. Each can name the event classes that it wants.
// Events that nobody wants aren't created.
class BattleEventListeners {
 public:
  using Handler = Engine::Callback<void(BattleInstance&, const VadovFlowEventArgs&)>;
  void Add(Handler handler, FlowEventKinds wanted = AllFlowEvents);
  void Raise(BattleInstance& sender, const VadovFlowEventArgs& e) const;
  FlowEventKinds Wanted() const { return _wanted; }  // the classes that any listener wants
  bool IsEmpty() const { return _handlers->empty(); }

 private:
  using HandlerList = std::vector<std::pair<Handler, FlowEventKinds>>;
  std::shared_ptr<const HandlerList> _handlers =
      std::make_shared<HandlerList>();  // replaced as a whole when it changes
  FlowEventKinds _wanted = 0;
};

// A battle that is played live, replayed from its recorded inputs, or played by computers on both sides. Construct it,
// listen to BattleEvent, start it, and answer each request for input once.
class BattleInstance : public Engine::Object {
 public:
  static constexpr std::string_view Version = "1.2.0";

  BattleEventListeners BattleEvent;
  const std::shared_ptr<Battle::VadovModel> VadovModel;
  const std::unique_ptr<Battle::BattleLogger> BattleLogger;
  const EVadovGameMode GameMode;

  explicit BattleInstance(BattleInstanceData battleInstanceData);
  ~BattleInstance() override;

  void StartBattle();
  void SurrenderBattle();
  void UpdateSeed(int32_t seed);
  // For tests of the validation: makes the recorded battle invalid.
  void ForceInvalid();
  EVadovTeam GetWinnerTeam() const;  // Undefined until it has ended
  EBattleState BattleState() const { return _battleState; }
  bool Surrendered() const { return _surrendered; }
  const std::vector<BattleInput>& BattleInputs() const { return _battleInputs; }
  const BattleInstanceData& InitializationData() const { return _initializationData; }

  // The index of the weakest target by health times defence; 0 for an empty list.
  static int32_t GetAutoPlayTarget(const CharacterList& validTargets);
  // The target of a computer-controlled fighter without a behaviour: the weakest one, or with the given chance (0 to 1)
  // a random one. Draws one or two random numbers.
  static int32_t GetVadovTarget(const CharacterList& validTargets, VadovValidator& rng, CustomFloat randomTargetChance);

 private:
  void HandleInput(VadovCharacter& selectedTarget, const std::string& skillId);
  void ChangeState(EVadovFlowState state);
  void ProcessEventQueue();
  void Dispatch(BaseVadovFlowEvent& flowEvent);

  BattleInstanceData _initializationData;
  std::unique_ptr<VadovFlow> _vadovFlow;
  FlowEventList _eventQueue;  // those before _nextEvent have been raised
  size_t _nextEvent = 0;
  std::vector<BattleInput> _battleInputs;
  EBattleState _battleState = EBattleState::Idle;
  bool _processingEventQueue = false;
  bool _surrendered = false;
};

}  // namespace Quib::Battle
